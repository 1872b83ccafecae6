import type { ReactNode } from 'react'
import type { Icon } from '@/components/kit/foundations/icons'
import { Command } from '@/components/kit/overlays/command'
import { Dialog } from '@/components/kit/overlays/dialog'
import { useToday } from '@/hooks/use-now'
import { t } from '@/i18n'
import { holdsTyped } from '@/utils/texts/search-text'
import { CHAT_DATE_GROUPS, getChatDateGroup } from './chat-date-group'

interface CommandDialogItem {
  id: number
  label: string
  /** A second, quieter line. */
  meta?: string
  icon: Icon
  date: string
  /** What the typed text is looked for in. */
  value: string
}

interface CommandDialogProps {
  title: string
  placeholder: string
  onType: (text: string) => void
  emptyLabel: string
  primaryAction: { icon: Icon; label: string; onSelect: () => void }
  items: readonly CommandDialogItem[]
  onSelect: (id: number) => void
  open: boolean
  onOpenChange: (isOpen: boolean) => void
  /** Stands between the field and the list: why the list is short. */
  children?: ReactNode
}

/** Two items may read the same, so each is known by its id, and its text is a keyword. */
const holdsText = (_id: string, typed: string, [text = '']: string[] = []) => Number(holdsTyped(text, typed))

export function CommandDialog({
  title,
  placeholder,
  onType,
  emptyLabel,
  primaryAction: { icon: ActionIcon, ...action },
  items,
  onSelect,
  open,
  onOpenChange,
  children,
}: CommandDialogProps) {
  const today = useToday()
  const groups = CHAT_DATE_GROUPS.map((group) => ({
    group,
    members: items.filter(({ date }) => getChatDateGroup(date, today) === group),
  })).filter(({ members }) => members.length > 0)
  return (
    <Dialog.Root open={open} onOpenChange={onOpenChange}>
      <Dialog.Content
        aria-describedby={undefined}
        className="ph-no-capture gap-0 p-0"
        closeClassName="top-1 right-1"
      >
        <Dialog.Title className="sr-only">{title}</Dialog.Title>
        <Command.Root label={title} filter={holdsText}>
          <Command.Input placeholder={placeholder} wrapperClassName="pr-10" onValueChange={onType} />
          {children}
          <Command.List label={title} className="max-h-96">
            <Command.Empty>{emptyLabel}</Command.Empty>
            <Command.Item value="primary-action" keywords={[action.label]} onSelect={action.onSelect}>
              <ActionIcon aria-hidden />
              {action.label}
            </Command.Item>
            {groups.map(({ group, members }) => (
              <Command.Group key={group} heading={t(`sidebar.historyBuckets.${group}`)}>
                {members.map(({ id, label, meta, icon: ItemIcon, value }) => (
                  <Command.Item key={id} value={String(id)} keywords={[value]} onSelect={() => onSelect(id)}>
                    <ItemIcon aria-hidden />
                    <span className="grid min-w-0 grid-cols-1">
                      <span className="truncate">{label}</span>
                      {meta && <span className="truncate text-xs text-base-foreground-muted">{meta}</span>}
                    </span>
                  </Command.Item>
                ))}
              </Command.Group>
            ))}
          </Command.List>
        </Command.Root>
      </Dialog.Content>
    </Dialog.Root>
  )
}
