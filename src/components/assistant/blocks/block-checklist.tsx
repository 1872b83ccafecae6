import { cn } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { BlockProps } from '@/services/assistant'
import { GenerativeUiBlock } from './generative-ui-block'

export const BlockChecklist = ({ title, items }: BlockProps<'Checklist'>) => (
  <GenerativeUiBlock title={title}>
    <p className="text-xs text-base-foreground-muted">
      {t('chat.generativeUi.checklist.progress', {
        checked: items.filter(({ checked }) => checked).length,
        total: items.length,
      })}
    </p>
    <ul className="flex flex-col gap-1.5 text-sm">
      {items.map((item, index) => (
        <ChecklistItem key={index} {...item} />
      ))}
    </ul>
  </GenerativeUiBlock>
)

function ChecklistItem({ text, checked }: BlockProps<'Checklist'>['items'][number]) {
  const Box = checked ? Icons.SquareCheck : Icons.Square
  return (
    <li className="flex items-start gap-2">
      <Box
        aria-hidden
        className={cn(
          'mt-0.5 size-4 shrink-0',
          checked ? 'text-success-ring' : 'text-base-foreground-placeholder',
        )}
      />
      <span className="sr-only">
        {t(checked ? 'chat.generativeUi.checklist.checked' : 'chat.generativeUi.checklist.unchecked')}
      </span>
      <span className={cn('min-w-0 wrap-anywhere', checked && 'text-base-foreground-muted')}>{text}</span>
    </li>
  )
}
