import { useNavigate } from '@tanstack/react-router'
import { useEffect, useRef, useState } from 'react'
import { useConversation, type OutgoingMessage } from '@/components/assistant/conversation/use-conversation'
import { useHandoffArrival } from '@/components/assistant/conversation/use-handoff-arrival'
import { usePendingChatEvent } from '@/components/assistant/conversation/use-pending-chat-event'
import { useRunOnce } from '@/hooks/use-run-once'
import {
  CHAT_KIND,
  chatDraftKey,
  getComposerDraft,
  moveComposerDraft,
  setComposerDraft,
  setPracticeChatText,
  takePendingChatDraft,
  takePracticeChatText,
  useHandoffSend,
  type ChatDepth,
  type ChatPageDraft,
} from '@/services/assistant'

interface PageConversation {
  chatId: number | null
  patientId: number | null
  onCreated: (chatId: number) => void
}

/** The conversation of the chat page: what was written elsewhere arrives here, and what is left unsent is kept. */
export function usePageConversation({ chatId, patientId, onCreated }: PageConversation) {
  const navigate = useNavigate()
  const draftKey = chatDraftKey(chatId, patientId)
  const draft = useUnsentText(draftKey)
  const handoff = useHandoffArrival({ patientId, onFailed: draft.place })

  const conversation = useConversation({
    chatId,
    patientId,
    draftKey,
    newChat:
      patientId === null
        ? { kind: CHAT_KIND.general }
        : { patientId, ...(handoff.messageId !== null && { handoffMessageId: handoff.messageId }) },
    onCreated: (createdId) => {
      draft.moveTo(chatDraftKey(createdId, patientId))
      if (draft.isShown()) onCreated(createdId)
    },
  })
  const { attachments, modes } = conversation

  async function send(outgoing: OutgoingMessage) {
    const outcome = await conversation.send(outgoing)
    if (!outcome.accepted && !draft.isShown()) draft.takeBack(outgoing.message)
    return outcome
  }
  /** For a message that did not come out of the composer: refused, it goes there. */
  async function sendForComposer(outgoing: OutgoingMessage) {
    const { accepted } = await send(outgoing)
    if (!accepted && draft.isShown()) draft.takeBack(outgoing.message)
  }

  async function receive({ delivery, message, files, depth, evidence = false, ...rest }: ChatPageDraft) {
    modes.onDepthChange(depth)
    modes.onEvidenceChange(evidence)
    if (delivery === 'compose') {
      void attachments.attach(files, { save: false })
      draft.place(rest.handoffFromChatId ? '' : message.trim())
      if (rest.handoffFromChatId) handoff.await()
      return
    }
    draft.place(files.length > 0 ? message : draft.text) // and with it the focus: the writing goes on here
    const items = files.length > 0 ? await attachments.attach(files, { save: false }) : []
    // The clinician sees both, and decides.
    if (items.length < files.length || items.some(({ status }) => status !== 'done')) return
    if (files.length > 0) draft.place('')
    await sendForComposer({ message, items, depth, evidence })
  }
  useRunOnce(() => {
    const practiceText = takePracticeChatText()
    const handedOver = takePendingChatDraft(patientId)
    if (chatId !== null) return
    if (practiceText && patientId === null) draft.place(practiceText)
    if (handedOver) void receive(handedOver)
  })

  usePendingChatEvent({
    chatId,
    isReady: conversation.chat.data !== undefined && !conversation.turn.isStreaming,
    send: conversation.sendEvent,
  })

  const sendToPatient = useHandoffSend({
    attachments,
    chatId,
    createdChatId: null,
    draftKey,
    evidence: modes.evidence,
    markLeaving: () => {},
  })
  return {
    conversation,
    sendStarter: (message: string) => sendForComposer({ message, items: attachments.items }),
    composer: {
      generation: draft.generation,
      props: {
        initialText: draft.text,
        autoFocus: draft.generation > 0,
        onTextChange: draft.keep,
        writing: handoff.writing,
        onWritten: handoff.finish,
        onSend: (message: string, namedPatientId: number | null, depth: ChatDepth, withMention?: string) =>
          namedPatientId === null
            ? send({ message, items: attachments.items, depth })
            : sendToPatient(message, namedPatientId, depth, withMention),
      },
      startPracticeChat: (text: string) => {
        setPracticeChatText(text)
        attachments.reset()
        draft.keep('')
        void navigate({ to: '/chat', search: {} })
      },
    },
  }
}

/** What stands in the composer, kept under the name of its draft also after the page was left. */
function useUnsentText(draftKey: string) {
  const key = useRef(draftKey)
  const isShown = useRef(false)
  const [composer, setComposer] = useState(() => ({ generation: 0, text: getComposerDraft(draftKey) }))
  useEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
    }
  }, [])
  const keep = (text: string) => setComposerDraft(key.current, text)
  const place = (text: string) => {
    keep(text)
    setComposer(({ generation }) => ({ generation: generation + 1, text }))
  }
  return {
    ...composer,
    isShown: () => isShown.current,
    keep,
    /** Gives the composer another text. */
    place,
    /** A refused message comes before what has been written since. */
    takeBack: (message: string) => place([message, getComposerDraft(key.current)].filter(Boolean).join('\n')),
    moveTo: (nextKey: string) => {
      moveComposerDraft(key.current, nextKey)
      key.current = nextKey
    },
  }
}
