import { expect, test, vi } from 'vitest'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { fakeBackend } from '@/config/testing/fake-backend'
import { ONLY_TAB } from '@/config/testing/only-tab'
import { transcriptionEngine } from '@/services/transcription'
import { useRefusedWords } from '@/services/unfinished-work'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { visitDetail } from '../live-visit/visit-fixture'
import { letGoOfEndedVisit } from './auto-end-visit'

test('what only this device has heard of a session that has ended elsewhere gets its words, and can be read', async () => {
  vi.stubGlobal('navigator', { onLine: true, locks: ONLY_TAB })
  const saved = { speaker: 'speaker-1', text: 'Good morning.', timestamp: 10 } as const
  const ended = visitDetail({ status: 'completed', transcription: [saved] })
  fakeBackend(() => ({ data: toSnakeCaseKeys(ended) }))
  const live = getLiveVisitState()
  live.hydrateFromVisit({ ...ended, status: 'in_progress' })
  live.setTranscriptionStatus('running')
  vi.spyOn(transcriptionEngine, 'stop').mockImplementation(async ({ dropBacklog = false } = {}) => {
    if (!dropBacklog) live.applyTurn({ ...saved, kind: 'final', text: 'Take care.', timestamp: 90 })
    // Its page reads the record meanwhile.
    for (const visit of [ended, ended]) live.hydrateFromVisit(visit)
  })
  await letGoOfEndedVisit(12)
  await vi.waitFor(() => expect(useRefusedWords.getState().texts).toEqual(['Take care.']))
  expect(getLiveVisitState()).toMatchObject({ visitStatus: 'completed', completionInProgress: false })
  vi.unstubAllGlobals()
})
