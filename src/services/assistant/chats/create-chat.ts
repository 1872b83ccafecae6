import { forThisUser } from '@/services/auth'
import { chatApi } from './api'
import type { NewChat } from './chat'

/** A late answer waits for whoever asked: nobody else gets their chat, nor sends what they had to say in it. */
export const createChat = (chat: NewChat) => chatApi.create(chat).finally(forThisUser())
