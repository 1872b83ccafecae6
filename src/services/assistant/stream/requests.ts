import { apiClient } from '@/config/backend/api'
import { postEventStream } from '@/config/backend/event-stream'
import type { ConnectorChatEvent } from '@/services/connectors/records'
import type { ChatDepth } from './chat-depth'

/** The requests that the assistant answers with a stream of events, and the one that stops it. */

/** An uploaded file as it goes out with a message. */
export interface ChatAttachmentUpload {
  name: string
  uploadId: string
  pageEstimate?: number
  /** Only in a chat about a patient. */
  saveToPatient?: boolean
}

export interface ChatLocaleFields {
  locale: string
  /** An IANA name. */
  timezone: string
}

export interface MessageToSend extends ChatLocaleFields {
  message: string
  depth?: ChatDepth
  evidence?: boolean
  attachments?: readonly ChatAttachmentUpload[]
  connectorEvent?: ConnectorChatEvent
}

interface ChatRequest<Data> {
  chatId: number
  data: Data
  signal?: AbortSignal
}

const toAttachmentUpload = ({ name, pageEstimate, uploadId }: ChatAttachmentUpload) => ({
  uploadId,
  name,
  ...(pageEstimate === undefined ? {} : { pageEstimate }),
})

export function sendChatMessage({ chatId, data, signal }: ChatRequest<MessageToSend>): Promise<Response> {
  const { message, depth, evidence, attachments = [], connectorEvent, ...locale } = data
  const body = {
    ...locale,
    ...(connectorEvent ? { connectorEvent } : { depth, evidence }),
    ...(message && { message }),
    ...(attachments.length > 0 && { attachmentUploads: attachments.map(toAttachmentUpload) }),
  }
  return postEventStream(`/chats/${chatId}/messages`, body, signal)
}

/** Lets the assistant go on after it has read the attached files. */
export const sendFollowUp = ({ chatId, data, signal }: ChatRequest<ChatLocaleFields>): Promise<Response> =>
  postEventStream(`/chats/${chatId}/follow-up`, data, signal)

export interface HandoffToSend {
  /** The message with the patient's name in it. */
  content: string
  /** The message without it; null when nothing else was written. */
  draft: string | null
  patientId: number
}

/** Has the assistant sum up a practice chat for the chat of a patient. */
export const sendHandoff = ({ chatId, data, signal }: ChatRequest<HandoffToSend>): Promise<Response> =>
  postEventStream(`/chats/${chatId}/handoff`, data, signal)

export async function stopChatMessage(chatId: number): Promise<void> {
  await apiClient.post(`chats/${chatId}/messages/stop`)
}
