import { useRef, type ReactElement } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { t } from '@/i18n'

type PatientFileRowMenuProps = {
  trigger: ReactElement
  onDownload?: () => void
  onRetry?: () => void
  onRemove?: () => void
}

export function PatientFileRowMenu({ trigger, onDownload, onRetry, onRemove }: PatientFileRowMenuProps) {
  const button = useRef<HTMLButtonElement>(null)
  /** The action may take the button away at once; from its place the focus goes to the next one. */
  const fromButton = (act: () => void) => () => {
    button.current?.focus()
    act()
  }
  return (
    <DropdownMenu.Root modal={false}>
      <DropdownMenu.Trigger ref={button} asChild>
        {trigger}
      </DropdownMenu.Trigger>
      <DropdownMenu.Content align="end" density="compact" className="min-w-40">
        {onDownload && (
          <DropdownMenu.Item onSelect={onDownload}>
            <Icons.Download className="size-4" />
            {t('chat.workspace.files.menu.download')}
          </DropdownMenu.Item>
        )}
        {onRetry && (
          <DropdownMenu.Item onSelect={fromButton(onRetry)}>
            <Icons.RotateCcw className="size-4" />
            {t('chat.workspace.files.menu.retry')}
          </DropdownMenu.Item>
        )}
        {onRemove && (
          <DropdownMenu.Item variant="destructive" onSelect={fromButton(onRemove)}>
            <Icons.Trash className="size-4" />
            {t('chat.workspace.files.menu.remove')}
          </DropdownMenu.Item>
        )}
      </DropdownMenu.Content>
    </DropdownMenu.Root>
  )
}
