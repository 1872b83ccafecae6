import { useState } from 'react'
import { Collapsible } from '@/components/kit/data/collapsible'
import { t } from '@/i18n'
import { isTimelineNode, NODE_STATUS, nodeStatus, type Timeline } from '@/services/assistant'
import { TimelineEntries } from './timeline-entries'
import { SETTLE_MS, useSettledValue } from './use-settled-value'

type PlanActionsProps = { entries: Timeline; isLive: boolean }

/** The steps under a plan: a count until somebody opens it, or until one has failed. */
export function PlanActions({ entries, isLive }: PlanActionsProps) {
  const nodes = entries.filter(isTimelineNode)
  const hasFailed = nodes.some((node) => nodeStatus(node, isLive) === NODE_STATUS.error)
  const [isOpen, setOpen] = useState(hasFailed)
  const runningText = nodes.findLast(({ status }) => status === NODE_STATUS.running)?.displayText
  const shownText = useSettledValue(runningText, isLive ? SETTLE_MS : 0)

  if (nodes.length === 0) return <TimelineEntries entries={entries} isLive={isLive} />
  return (
    <Collapsible.Root open={isOpen} onOpenChange={setOpen}>
      <Collapsible.Trigger data-slot="plan-actions">
        <span className="shrink-0 text-base-foreground-muted">
          {t('chat.timeline.actions', { count: nodes.length })}
        </span>
        {isLive && shownText && (
          <span title={shownText} className="min-w-0 truncate text-base-foreground-placeholder">
            · {shownText}
          </span>
        )}
      </Collapsible.Trigger>
      <Collapsible.Content>
        <TimelineEntries entries={entries} isLive={isLive} />
      </Collapsible.Content>
    </Collapsible.Root>
  )
}
