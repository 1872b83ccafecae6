import { cn } from 'tailwind-variants'
import { Collapsible } from '@/components/kit/data/collapsible'
import { NODE_STATUS, nodeStatus, type TimelineNode } from '@/services/assistant'
import { StepDetails } from './step-details'
import { StepStatusIcon } from './step-status-icon'

type StepRowProps = {
  node: TimelineNode
  isLive: boolean
  /** Without these the row remembers by itself whether it is open. */
  isOpen?: boolean
  onOpenChange?: (isOpen: boolean) => void
}

/** One step of a run, with what it used and found behind it. */
export function StepRow({ node, isLive, isOpen, onOpenChange }: StepRowProps) {
  const { displayText, inputPreview, kind, name, purpose, resultPreview, summary } = node
  const status = nodeStatus(node, isLive)
  const isRunning = status === NODE_STATUS.running
  const line = (
    <>
      <StepStatusIcon kind={kind} name={name} status={status} />
      <span
        data-slot="step-text"
        title={displayText}
        className={cn('min-w-0 truncate', isRunning ? 'font-medium' : 'text-base-foreground-muted')}
      >
        {displayText}
      </span>
      {summary && !isRunning && (
        <span className="max-w-1/2 shrink-0 truncate text-base-foreground-placeholder" title={summary}>
          · {summary}
        </span>
      )}
    </>
  )
  if (!purpose && !inputPreview && !resultPreview) {
    return (
      <div data-slot="step-row" className="flex min-h-8 min-w-0 items-center gap-2 text-sm">
        {line}
      </div>
    )
  }
  return (
    <Collapsible.Root data-slot="step-row" className="min-w-0" open={isOpen} onOpenChange={onOpenChange}>
      <Collapsible.Trigger>{line}</Collapsible.Trigger>
      <Collapsible.Content>
        <StepDetails node={node} />
      </Collapsible.Content>
    </Collapsible.Root>
  )
}
