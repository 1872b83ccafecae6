import { onlineManager } from '@tanstack/react-query'
import { readEventStream } from '@/config/backend/event-stream'
import { reportInvalidChatStreamFrame } from '@/config/monitoring/error-reports'
import { refresh } from '@/config/queries/query-client'
import { invalidatePatientFiles } from '@/services/patient-files'
import { patientKeys } from '@/services/patients'
import { refreshMe } from '@/services/users'
import {
  chatHasTitle,
  isTurnInProgress,
  newestMessage,
  refreshListsOfChat,
  setChatTitle,
} from '../chats/cached-chats'
import { pollChatTitle } from '../chats/poll-title'
import { refetchChatUntilSettled, refreshAfterAbandonedRun } from '../chats/settle-chat'
import { stopChatMessage } from '../stream/requests'

/** What a run touches outside itself. */
export const turnEffects = {
  isOnline: () => onlineManager.isOnline(),
  newestMessage,
  readAnswer: readEventStream,
  requestStop: stopChatMessage,
  reportInvalid: reportInvalidChatStreamFrame,

  nameChat(chatId: number, title: string) {
    if (!chatHasTitle(chatId)) setChatTitle(chatId, title)
  },
  refreshMemory(scope: 'patient' | 'clinician') {
    if (scope === 'clinician') void refreshMe()
    else refresh(patientKeys.detail.all)
  },
  refreshWrittenFiles: () => refresh(patientKeys.chatFiles.all),
  refreshPatientFiles: invalidatePatientFiles,

  settleChat: refetchChatUntilSettled,
  isStillAnswering: isTurnInProgress,
  showSettledChat(chatId: number) {
    refreshListsOfChat(chatId)
    pollChatTitle(chatId)
  },
  refreshLeftChat: refreshAfterAbandonedRun,
}

export type TurnEffects = typeof turnEffects
