import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { useLastPresent } from '@/hooks/use-last-present'
import { t } from '@/i18n'
import type { Chat } from '@/services/assistant'

interface DeleteChatDialogProps {
  chat: Chat | null
  onConfirm: (chat: Chat) => void
  onOpenChange: (isOpen: boolean) => void
}

export function DeleteChatDialog({ chat, onConfirm, onOpenChange }: DeleteChatDialogProps) {
  const title = useLastPresent(chat)?.title || t('chat.newChat')
  return (
    <Dialog.Root open={chat !== null} onOpenChange={onOpenChange}>
      <Dialog.Content initialFocus="content" className="ph-no-capture items-center text-center">
        <IconBadge icon={Icons.Trash} tone="danger" size="lg" />
        <Dialog.Header>
          <Dialog.Title className="border-none pb-0 group-data-dismissible/dialog:px-8">
            {t('chat.deleteChatDialog.title')}
          </Dialog.Title>
          <Dialog.Description className="wrap-anywhere">
            {t('chat.deleteChatDialog.description', { title })}
          </Dialog.Description>
        </Dialog.Header>
        <div className="grid w-full gap-2 pt-2">
          <Button variant="danger" onClick={() => chat && onConfirm(chat)}>
            {t('chat.deleteChatDialog.confirm')}
          </Button>
          <Button variant="tertiary" onClick={() => onOpenChange(false)}>
            {t('chat.deleteChatDialog.cancel')}
          </Button>
        </div>
      </Dialog.Content>
    </Dialog.Root>
  )
}
