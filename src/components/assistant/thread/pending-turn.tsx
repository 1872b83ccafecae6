import type { ChatTurn } from '@/services/assistant'
import type { AnswerMode } from '../run/streaming-status'
import { answerOfTurn } from './answer'
import { AssistantMessage } from './assistant-message'
import { UserBubble } from './user-bubble'

interface PendingTurnProps {
  chatId: number | null
  turn: ChatTurn
  patientId: number | null
  isStopping: boolean
  onRunToggle: (isOpen: boolean) => void
}

/** The message that was sent last and its answer, until the stored ones take their place. */
export function PendingTurn({ chatId, turn, patientId, isStopping, onRunToggle }: PendingTurnProps) {
  const message = {
    content: turn.content,
    attachments: turn.attachmentNames.map((name) => ({ name })),
    handoff: null,
  }
  return (
    <div data-slot="pending-turn" className="space-y-6">
      <UserBubble message={message} patientId={patientId} />
      <AssistantMessage
        answer={answerOfTurn(turn)}
        chatId={chatId}
        isLatest
        onRunToggle={onRunToggle}
        writing={{ isStopping, mode: modeOf(turn), waitingSince: turn.sentAt }}
      />
    </div>
  )
}

function modeOf({ isDeep, isEvidence }: ChatTurn): AnswerMode {
  if (isDeep) return 'deep'
  return isEvidence ? 'evidence' : 'quick'
}
