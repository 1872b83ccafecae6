import type { Chat } from '@/services/assistant'

/** The open chat stands last while the page that holds it has not been read. */
export const withPinnedChat = (chats: readonly Chat[], pinned: Chat | undefined): readonly Chat[] =>
  !pinned || chats.some(({ id }) => id === pinned.id) ? chats : [...chats, pinned]
