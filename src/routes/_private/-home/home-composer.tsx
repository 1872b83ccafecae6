import { ComposerAttachments } from '@/components/assistant/attachments/composer-attachments'
import { FilesPerMessageLimitBanner } from '@/components/assistant/attachments/files-per-message-limit-banner'
import { ChatComposer } from '@/components/assistant/composer/chat-composer'
import { PracticeStarters } from '@/components/assistant/composer/practice-starters'
import { FileDropOverlay } from '@/components/kit/files/file-drop-overlay'
import { useFileDrop } from '@/components/kit/files/use-file-drop'
import { t } from '@/i18n'
import { getAttachLimitsHint } from '@/services/assistant'
import type { HomeChat } from './use-home-chat'

/** Asks the assistant. The answer is given on the chat page. */
export function HomeComposer({ chat }: { chat: HomeChat }) {
  const { dropHandlers, isDragging } = useFileDrop({ onDrop: chat.addFiles })
  return (
    <div {...dropHandlers} className="relative grid gap-3">
      <ChatComposer
        placeholder={t('home.askPlaceholder')}
        compactPlaceholder={t('chat.placeholderGeneralShort')}
        canMention
        isStreaming={false}
        text={chat.text}
        isSending={chat.isLeaving}
        onSend={({ text, patientId }) => chat.send(text, patientId)}
        {...chat.modes}
        attachHint={getAttachLimitsHint(chat.limits)}
        isAttachDisabled={chat.isFull}
        onAttach={chat.addFiles}
        attachments={<ComposerAttachments items={chat.attachments} onRemove={chat.removeFile} />}
        notice={chat.refusedLimit !== null && <FilesPerMessageLimitBanner limit={chat.refusedLimit} />}
      />
      <div className="max-sm:hidden">
        <PracticeStarters isDisabled={chat.isLeaving} onPick={(prompt) => chat.send(prompt, null)} />
      </div>
      {isDragging && <FileDropOverlay>{t('chat.files.dropOverlay')}</FileDropOverlay>}
    </div>
  )
}
