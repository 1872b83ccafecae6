import { useRef } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { t } from '@/i18n'

interface ChatRowMenuProps {
  label: string
  onRename: () => void
  onDelete: () => void
}

export function ChatRowMenu({ label, onRename, onDelete }: ChatRowMenuProps) {
  // The field that takes the row's place has the focus then.
  const isRenaming = useRef(false)
  return (
    <DropdownMenu.Root modal={false}>
      <DropdownMenu.Trigger asChild>
        <IconButton size="xs" icon={<Icons.EllipsisVertical />} aria-label={label} />
      </DropdownMenu.Trigger>
      <DropdownMenu.Content
        align="end"
        density="compact"
        onCloseAutoFocus={(event) => {
          if (isRenaming.current) event.preventDefault()
          isRenaming.current = false
        }}
      >
        <DropdownMenu.Item
          onSelect={() => {
            isRenaming.current = true
            onRename()
          }}
        >
          <Icons.Pencil />
          {t('chat.rename')}
        </DropdownMenu.Item>
        <DropdownMenu.Item variant="destructive" onSelect={onDelete}>
          <Icons.Trash />
          {t('chat.delete')}
        </DropdownMenu.Item>
      </DropdownMenu.Content>
    </DropdownMenu.Root>
  )
}
