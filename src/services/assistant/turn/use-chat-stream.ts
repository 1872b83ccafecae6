import { useEffect, useRef, useState } from 'react'
import { useStore } from 'zustand'
import { chatLocale } from '@/i18n'
import type { ConnectorChatEvent } from '@/services/connectors/records'
import { useActiveStreamsStore } from '@/services/layout'
import { CHAT_DEPTH, type ChatDepth } from '../stream/chat-depth'
import type { ChatError } from '../stream/chat-errors'
import { sendChatMessage, sendFollowUp, type ChatAttachmentUpload } from '../stream/requests'
import { createEmptyTurn, type ChatTurn } from './chat-turn'
import { createTurnEngine, type SendOutcome, type TurnEngine } from './turn-engine'
import type { LastTurn } from './turn-state'

export interface ChatMessageDraft {
  message: string
  /** A promise while the chat is still being made; null when that failed. */
  chatId: number | Promise<number | null>
  attachments?: readonly ChatAttachmentUpload[]
  connectorEvent?: ConnectorChatEvent
  depth?: ChatDepth
  evidence?: boolean
}

export interface ChatStream {
  actions: {
    sendMessage: (draft: ChatMessageDraft) => Promise<SendOutcome>
    /** For a chat whose attached files have been read. */
    runFollowUp: (chatId: number) => Promise<SendOutcome>
    stop: () => void
    /** Leaves the run and forgets its error. */
    reset: () => void
  }
  error: ChatError | null
  isStopping: boolean
  isStreaming: boolean
  lastTurn: LastTurn | null
  /** The turn that is being written; the stored messages take its place. */
  pendingTurn: ChatTurn | null
}

/** The turns of one chat page or panel. */
export function useChatStream(): ChatStream {
  const [{ engine, actions }] = useState(createStream)
  const { status, error, turn, lastTurn } = useStore(engine.store)
  const isStreaming = turn !== null

  useLeaveOnUnmount(engine)
  useEffect(() => {
    if (!isStreaming) return undefined
    const { begin, end } = useActiveStreamsStore.getState()
    begin()
    return end
  }, [isStreaming])

  return { actions, error, isStopping: status === 'stopping', isStreaming, lastTurn, pendingTurn: turn }
}

/** While React develops, it takes every screen off once and puts it back at once. */
function useLeaveOnUnmount(engine: TurnEngine) {
  const isMounted = useRef(false)
  useEffect(() => {
    isMounted.current = true
    return () => {
      isMounted.current = false
      queueMicrotask(() => {
        if (!isMounted.current) engine.leave()
      })
    }
  }, [engine])
}

function createStream() {
  const engine = createTurnEngine()
  const actions: ChatStream['actions'] = {
    sendMessage: (draft) => engine.start(requestOf(draft)),
    runFollowUp: (chatId) =>
      engine.start({
        chatId,
        turn: { ...createEmptyTurn(''), isFollowUp: true, sentAt: Date.now() },
        send: (chatId, signal) => sendFollowUp({ chatId, data: localeFields(), signal }),
        mode: null,
        savesFiles: false,
      }),
    stop: engine.stop,
    reset: engine.leave,
  }
  return { engine, actions }
}

function requestOf({
  message,
  chatId,
  attachments = [],
  connectorEvent,
  depth = CHAT_DEPTH.quick,
  evidence = false,
}: ChatMessageDraft) {
  const savedFiles = attachments.filter(({ saveToPatient }) => saveToPatient)
  const turn: ChatTurn = {
    ...createEmptyTurn(
      message,
      attachments.map(({ name }) => name),
      savedFiles.map(({ uploadId: id, name }) => ({ id, name })),
    ),
    isDeep: depth === CHAT_DEPTH.deep,
    isEvidence: evidence,
    sentAt: Date.now(),
  }
  const data = { ...localeFields(), message, depth, evidence, attachments, connectorEvent }
  return {
    chatId,
    turn,
    send: (chatId: number, signal: AbortSignal) => sendChatMessage({ chatId, data, signal }),
    mode: { depth, evidence },
    savesFiles: savedFiles.length > 0,
  }
}

const localeFields = () => ({
  locale: chatLocale(),
  timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
})
