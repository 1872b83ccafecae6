import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { CenteredDialogHeader } from '@/components/kit/overlays/centered-dialog-header'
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
      <Dialog.Content initialFocus="content" className="ph-no-capture">
        <CenteredDialogHeader
          icon={<IconBadge icon={Icons.Trash} tone="danger" size="lg" />}
          title={t('chat.deleteChatDialog.title')}
          description={`${t('chat.deleteChatDialog.description', { title })}\n${t('chat.deleteChatDialog.files')}`}
        />
        <div className="grid gap-2 pt-2">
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
