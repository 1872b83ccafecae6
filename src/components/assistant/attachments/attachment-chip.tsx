import type { ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { PileToggle } from './pile-toggle'

const ChipFrame = ({
  children,
  slot,
  className,
}: {
  children: ReactNode
  slot: string
  className?: string
}) => (
  <span
    data-slot={slot}
    className={cn(
      'inline-flex max-w-full items-center gap-x-1.5 rounded-lg border border-base-border bg-base-background px-2 py-1 text-sm',
      className,
    )}
  >
    {children}
  </span>
)

const ChipName = ({ icon: NameIcon, name }: { icon: Icon; name: string }) => (
  <span className="flex min-w-0 items-center gap-1.5">
    <NameIcon aria-hidden className="size-4 shrink-0 text-base-foreground-muted" />
    <span title={name} className="truncate">
      {name}
    </span>
  </span>
)

const ChipStatus = ({ label, isFailed = false }: { label: string | undefined; isFailed?: boolean }) =>
  label && (
    <span
      role="status"
      className={cn(
        'text-xs tabular-nums',
        isFailed ? 'text-danger-foreground-subtle' : 'shrink-0 text-base-foreground-muted',
      )}
    >
      {label}
    </span>
  )

interface AttachmentChipProps {
  name: string
  label?: string
  /** The label says why nobody could read it, which takes a line of its own where there is little room. */
  isFailed?: boolean
  /** Without it the file cannot be shown. */
  onOpen?: () => void
}

/** A file that went out with a message. */
export const AttachmentChip = ({ name, label, isFailed, onOpen }: AttachmentChipProps) => (
  <ChipFrame slot="attachment-chip" className={isFailed ? 'flex-wrap' : undefined}>
    {onOpen ? (
      <button
        type="button"
        aria-label={t('fileViewer.open', { name })}
        className="min-w-0 rounded-sm focus-ring hover:underline"
        onClick={onOpen}
      >
        <ChipName icon={Icons.FileText} name={name} />
      </button>
    ) : (
      <ChipName icon={Icons.FileText} name={name} />
    )}
    <ChipStatus label={label} isFailed={isFailed} />
  </ChipFrame>
)

interface MessageAttachmentPileProps {
  count: number
  label?: string
  isExpanded: boolean
  onToggle: () => void
}

export const MessageAttachmentPile = ({ count, label, ...toggle }: MessageAttachmentPileProps) => (
  <ChipFrame slot="message-attachment-pile">
    <ChipName icon={Icons.Folder} name={t('chat.attachments.pileCount', { count })} />
    <ChipStatus label={label} />
    <PileToggle {...toggle} />
  </ChipFrame>
)
