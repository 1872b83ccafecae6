import type { ReactNode } from 'react'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { PileToggle } from './pile-toggle'

const ChipFrame = ({ children, slot }: { children: ReactNode; slot: string }) => (
  <span
    data-slot={slot}
    className="inline-flex max-w-full items-center gap-1.5 rounded-lg border border-base-border bg-base-background px-2 py-1 text-sm"
  >
    {children}
  </span>
)

const ChipName = ({ icon: NameIcon, name }: { icon: Icon; name: string }) => (
  <>
    <NameIcon aria-hidden className="size-4 shrink-0 text-base-foreground-muted" />
    <span title={name} className="truncate">
      {name}
    </span>
  </>
)

const ChipStatus = ({ label }: { label: string | undefined }) =>
  label && (
    <span role="status" className="shrink-0 text-xs text-base-foreground-muted tabular-nums">
      {label}
    </span>
  )

interface AttachmentChipProps {
  name: string
  label?: string
  /** Without it the file cannot be shown. */
  onOpen?: () => void
}

/** A file that went out with a message. */
export const AttachmentChip = ({ name, label, onOpen }: AttachmentChipProps) => (
  <ChipFrame slot="attachment-chip">
    {onOpen ? (
      <button
        type="button"
        aria-label={t('fileViewer.open', { name })}
        className="flex min-w-0 items-center gap-1.5 rounded-sm focus-ring hover:underline"
        onClick={onOpen}
      >
        <ChipName icon={Icons.FileText} name={name} />
      </button>
    ) : (
      <ChipName icon={Icons.FileText} name={name} />
    )}
    <ChipStatus label={label} />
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
