import { useState, type ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Card } from '@/components/kit/status/card'
import { t } from '@/i18n'
import { MemoryEditor } from './memory-editor'
import { MemoryHelpPopover } from './memory-help-popover'
import { MemoryText } from './memory-text'

/** `settings` is a row among others, `compact` stands in a narrow panel without a frame. */
export type MemoryVariant = 'card' | 'settings' | 'compact'

/** Takes the trimmed text, and the one that it was made from; null for none. */
export type SaveMemory = (memory: string | null, insteadOf: string | null) => Promise<unknown>

type MemoryCardProps = {
  title: string
  emptyDescription: string
  help?: { label: string; paragraphs: readonly string[] }
  memory: string | null | undefined
  /** Without it the memory can only be read. */
  onSave?: SaveMemory
  /** The memory may have changed elsewhere: read it again. */
  onStartEditing?: () => void
  isSaving?: boolean
  variant?: MemoryVariant
}

/** What the assistant carries into every chat of a patient, a project or a clinician. */
export function MemoryCard({
  title,
  emptyDescription,
  help,
  memory,
  onSave,
  onStartEditing,
  isSaving = false,
  variant = 'card',
}: MemoryCardProps) {
  const [isEditing, setEditing] = useState(false)
  const saved = memory?.trim() ?? ''
  const isEmpty = saved === ''

  function startEditing() {
    setEditing(true)
    onStartEditing?.()
  }

  const heading = (
    <MemoryHeading
      title={title}
      help={help}
      variant={variant}
      onEdit={onSave && !isEditing && !isEmpty ? startEditing : undefined}
    />
  )
  const empty = <p className="text-sm text-base-foreground-muted">{emptyDescription}</p>
  const write = onSave && (
    <Button
      variant="secondary"
      size={variant === 'compact' ? 'xs' : 'sm'}
      PrefixIcon={<Icons.Pencil />}
      className="justify-self-start"
      onClick={startEditing}
    >
      {t('memory.write')}
    </Button>
  )

  if (variant === 'settings' && isEmpty && write && !isEditing) {
    return (
      <div data-slot="memory-card" className="flex flex-wrap items-center justify-between gap-4">
        <div className="grid min-w-0 flex-1 basis-64 gap-1">
          {heading}
          {empty}
        </div>
        {write}
      </div>
    )
  }
  return (
    <Frame variant={variant}>
      {heading}
      {isEditing && onSave ? (
        <MemoryEditor
          label={title}
          saved={saved}
          onSave={onSave}
          isSaving={isSaving}
          variant={variant}
          onClose={() => setEditing(false)}
        />
      ) : isEmpty ? (
        <>
          {empty}
          {write}
        </>
      ) : (
        <MemoryText text={saved} />
      )}
    </Frame>
  )
}

type MemoryHeadingProps = Pick<MemoryCardProps, 'title' | 'help'> & {
  variant: MemoryVariant
  /** Without it there is nothing to change yet, or nobody who may. */
  onEdit?: () => void
}

const MemoryHeading = ({ title, help, variant, onEdit }: MemoryHeadingProps) => (
  <div className="flex min-w-0 items-center gap-2">
    {variant === 'card' && <Icons.Sparkles aria-hidden className="size-4 text-brand-foreground-subtle" />}
    <h2 className={cn('font-semibold', variant === 'compact' ? 'text-sm' : 'text-base')}>{title}</h2>
    {help && <MemoryHelpPopover {...help} variant={variant} />}
    {onEdit && (
      <IconButton
        size={variant === 'compact' ? 'xs' : 'sm'}
        icon={<Icons.Pencil />}
        className="ml-auto"
        aria-label={t('common.edit')}
        onClick={onEdit}
      />
    )}
  </div>
)

const Frame = ({ variant, children }: { variant: MemoryVariant; children: ReactNode }) =>
  variant === 'card' ? (
    <Card
      data-slot="memory-card"
      className="ph-no-capture grid grid-cols-[minmax(0,1fr)] gap-3 border border-base-border"
    >
      {children}
    </Card>
  ) : (
    <div data-slot="memory-card" className="ph-no-capture grid gap-3">
      {children}
    </div>
  )
