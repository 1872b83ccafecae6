import { toast } from 'sonner'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { queryClient } from '@/config/queries/query-client'
import { t } from '@/i18n'
import { useAssistantPanelStore } from '@/services/layout'
import { forgetDraftOf } from '../drafts/drafts'
import { chatApi, type ChatFeedback, type ChatFileAddress } from './api'
import {
  cachedChatTitle,
  findCachedChat,
  getMessageFeedback,
  restoreChatCaches,
  setChatTitle,
  setMessageFeedback,
  snapshotChatCaches,
} from './cached-chats'
import { refreshChatLists, removeChatFromLists } from './cached-lists'
import { forgetPendingChat } from './pending-chats'
import { chatKeys } from './queries'
import { useShownChange } from './shown-change'

export const useRenameChat = () =>
  useShownChange({
    send: chatApi.rename,
    chatIdOf: ({ chatId }) => chatId,
    show({ chatId, title }) {
      const previous = cachedChatTitle(chatId) ?? null
      setChatTitle(chatId, title)
      return {
        takeBack: () => setChatTitle(chatId, previous),
        confirm: (chat) => setChatTitle(chatId, chat.title),
      }
    },
    failedText: 'chat.renameFailed',
  })

export const useDeleteChat = () =>
  useShownChange({
    send: chatApi.delete,
    chatIdOf: (chatId) => chatId,
    show(chatId) {
      const chat = findCachedChat(chatId)
      const snapshot = snapshotChatCaches(chatId)
      removeChatFromLists(chatId)
      useAssistantPanelStore.getState().forgetChatById(chatId)
      return {
        takeBack: () => restoreChatCaches(chatId, snapshot),
        confirm() {
          forgetPendingChat(chatId)
          forgetDraftOf(chatId)
          queryClient.removeQueries({ queryKey: chatKeys.detail(chatId) })
          refreshChatLists(chat)
        },
      }
    },
    failedText: 'chat.deleteFailed',
  })

export const useSendChatFeedback = (extras?: MutationExtras<void, ChatFeedback>) =>
  useShownChange(
    {
      send: chatApi.sendFeedback,
      chatIdOf: ({ chatId }) => chatId,
      show({ chatId, messageId, rating, reason }) {
        const previous = getMessageFeedback(chatId, messageId)
        setMessageFeedback(chatId, messageId, { rating, reason })
        return { takeBack: () => setMessageFeedback(chatId, messageId, previous) }
      },
      failedText: 'chat.feedback.sendFailed',
    },
    extras,
  )

export const useDownloadChatFile = (extras?: MutationExtras<Blob, ChatFileAddress>) =>
  useDomainMutation(
    (address: ChatFileAddress) => chatApi.downloadFile(address),
    { hasOwnLimit: true, onError: () => void toast.error(t('chat.generativeUi.fileCard.downloadFailed')) },
    extras,
  )
