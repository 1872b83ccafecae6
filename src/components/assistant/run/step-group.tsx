import { useState } from 'react'
import { Collapsible } from '@/components/kit/data/collapsible'
import { t } from '@/i18n'
import { NODE_STATUS, nodeStatus, type TimelineNode } from '@/services/assistant'
import { StepRow } from './step-row'
import { StepStatusIcon } from './step-status-icon'
import { SETTLE_MS, useSettledValue } from './use-settled-value'

type StepGroupProps = { nodes: readonly [TimelineNode, ...TimelineNode[]]; isLive: boolean }

/** Steps of one tool in a row, on one line until somebody opens it. */
export function StepGroup({ nodes, isLive }: StepGroupProps) {
  const [isFirstOpen, setFirstOpen] = useState(false)
  const [isGroupOpen, setGroupOpen] = useState(false)
  const [first, ...more] = nodes

  if (more.length === 0) {
    // Whoever reads the only step goes on reading when a second one makes it a group.
    const toggle = (isOpen: boolean) => {
      setFirstOpen(isOpen)
      setGroupOpen(isOpen)
    }
    return <StepRow node={first} isLive={isLive} isOpen={isFirstOpen} onOpenChange={toggle} />
  }
  return (
    <Collapsible.Root
      data-slot="step-group"
      className="min-w-0"
      open={isGroupOpen}
      onOpenChange={setGroupOpen}
    >
      <Collapsible.Trigger>
        <GroupLine nodes={nodes} isLive={isLive} />
      </Collapsible.Trigger>
      <Collapsible.Content className="pl-6">
        <StepRow node={first} isLive={isLive} isOpen={isFirstOpen} onOpenChange={setFirstOpen} />
        {more.map((node) => (
          <StepRow key={node.nodeId} node={node} isLive={isLive} />
        ))}
      </Collapsible.Content>
    </Collapsible.Root>
  )
}

/** Shows the step that is running, else the last one, and counts the others. */
function GroupLine({ nodes, isLive }: StepGroupProps) {
  const isRunning = (node: TimelineNode) => nodeStatus(node, isLive) === NODE_STATUS.running
  const current = nodes.findLast(isRunning) ?? nodes.at(-1) ?? nodes[0]
  const shown = useSettledValue(current, isLive ? SETTLE_MS : 0)
  const failedCount = nodes.filter((node) => nodeStatus(node, isLive) === NODE_STATUS.error).length
  const finished = failedCount > 0 ? NODE_STATUS.error : NODE_STATUS.ok
  return (
    <>
      <StepStatusIcon
        kind={shown.kind}
        name={shown.name}
        status={isRunning(shown) ? NODE_STATUS.running : finished}
      />
      <span
        data-slot="step-group-text"
        title={shown.displayText}
        className="min-w-0 truncate text-base-foreground-muted"
      >
        {shown.displayText}
      </span>
      <span className="shrink-0 text-base-foreground-placeholder">
        {t('chat.timeline.moreSteps', { count: nodes.length - 1 })}
      </span>
      {failedCount > 0 && (
        <span className="min-w-0 shrink-3 truncate text-base-foreground-placeholder">
          · {t('chat.timeline.failedSteps', { count: failedCount })}
        </span>
      )}
    </>
  )
}
