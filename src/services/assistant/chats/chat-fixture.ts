import type { ChatMessage } from '../messages/chat-message'
import type { Chat } from './chat'

export const storedMessage = (given: Partial<ChatMessage> = {}): ChatMessage => ({
  id: 1,
  role: 'assistant',
  content: 'She is well.',
  finishReason: 'complete',
  errorCode: null,
  llmProvider: null,
  llmModel: null,
  sources: null,
  ui: [],
  suggestedActions: [],
  files: [],
  attachments: [],
  plan: null,
  steps: null,
  createdAt: '2031-05-04T09:30:00.000Z',
  ...given,
})

export const storedChat = (given: Partial<Chat> = {}): Chat => ({
  id: 7,
  kind: 'general',
  patientId: null,
  projectId: null,
  title: 'Old title',
  lastMessageAt: null,
  createdAt: '2031-05-04T09:30:00.000Z',
  updatedAt: '2031-05-04T09:30:00.000Z',
  ...given,
})
