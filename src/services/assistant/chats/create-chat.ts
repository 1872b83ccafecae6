import { toast } from 'sonner'
import { ownChange } from '@/config/queries/own-change'
import { t } from '@/i18n'
import { useAssistantPanelStore } from '@/services/layout'
import { chatApi, findEmptyChat } from './api'
import { insertChatIntoLists, removeChatFromLists } from './cached-lists'
import type { NewChat } from './chat'
import { forgetPendingChat, rememberPendingChat } from './pending-chats'

/** Gives the number of the new chat; null when it could not be made, which the clinician is told. */
export async function createChat(newChat: NewChat): Promise<number | null> {
  try {
    const chat = await ownChange(() => chatApi.create(newChat), { find: () => findEmptyChat(newChat) })
    rememberPendingChat(chat)
    insertChatIntoLists(chat)
    return chat.id
  } catch {
    toast.error(t('common.requestError'))
    return null
  }
}

/** For a chat that is no longer there. */
export function forgetChat(chatId: number) {
  forgetPendingChat(chatId)
  removeChatFromLists(chatId)
  useAssistantPanelStore.getState().forgetChatById(chatId)
}

/** For a chat whose first message was taken back. Nobody asked for it, so nobody hears when it cannot be deleted. */
export function dropEmptyChat(chatId: number) {
  forgetChat(chatId)
  chatApi.delete(chatId).catch(() => {})
}
