import { useEffect, useEffectEvent } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { queryClient } from '@/config/queries/query-client'
import { personalNotesToText } from '@/services/notes'
import { useActiveVisit, useUpdateVisit, visitQueries } from '@/services/visits'
import { useAutoEndVisit } from '../end/auto-end-visit'
import { useEndSessionIfClosed } from '../end/end-closed-session'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { answerSaveRequests } from '../saving/other-windows/ask-other-tabs-to-save'
import { giveWay } from '../saving/other-windows/give-way'
import { startNotesAutosave } from '../saving/notes-autosave'
import { startTranscriptAutosave } from './transcript-autosave'

export function useTranscriptAutosave() {
  const closeVisit = useEffectEvent(useAutoEndVisit())
  const endIfClosed = useEffectEvent(useEndSessionIfClosed())
  useEffect(() => {
    const ended = new AbortController()
    startTranscriptAutosave({
      closeVisit: (visitId) => closeVisit(visitId),
      endIfClosed: () => endIfClosed(),
      signal: ended.signal,
    })
    return () => ended.abort()
  }, [])
}

export const useAnswerSaveRequests = () => useEffect(() => answerSaveRequests(giveWay), [])

export function usePersonalNotesAutosave() {
  const { mutateAsync: updateVisit } = useUpdateVisit()
  const saveNotes = useEffectEvent((id: number, personalNotes: string) => updateVisit({ id, personalNotes }))
  useEffect(() => {
    const ended = new AbortController()
    startNotesAutosave({
      saveNotes: (visitId, text) => saveNotes(visitId, text),
      activeVisitId: () => queryClient.getQueryData(visitQueries.active.queryKey)?.id ?? null,
      signal: ended.signal,
    })
    return () => ended.abort()
  }, [])
}

/** The notes of the active visit are at hand before its session page is opened, also in the widget. */
export function usePersonalNotesSeed() {
  const { data: active } = useActiveVisit()
  const activeVisitId = active?.id
  const seed = useEffectEvent((visitId: number) => {
    const live = getLiveVisitState()
    const stored = personalNotesToText(active?.personalNotes ?? '')
    if (live.visitId === null) live.seedPersonalNotes(stored)
    const text = live.visitId === visitId ? live.personalNotes : stored
    desktopBridge()?.notifyNotesUpdated(visitId, text)
  })
  useEffect(() => {
    if (activeVisitId !== undefined) seed(activeVisitId)
  }, [activeVisitId])
}
