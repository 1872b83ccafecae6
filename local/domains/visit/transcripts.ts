import { z } from 'zod'
import type { Module } from '../../core/server/module.ts'
import { giveCode } from '../../core/people/one-time-codes.ts'
import { requireAgreement } from '../../core/people/people.ts'
import { consultationOf } from '../../scripts/catalogue.ts'
import { enhance } from '../../scripts/enhanced-transcript.ts'
import { findingsOf } from '../../scripts/findings.ts'
import { heardLanguage } from '../../scripts/heard-language.ts'
import { ownVisitOf, visitOf } from './access.ts'
import { scenario } from './scripted.ts'
import { isActive } from './stored.ts'

const SPEECH_TOKEN_LIFETIME_MS = 600_000

const LINE = z.object({ speaker: z.string(), text: z.string(), timestamp: z.number() })

/** What helps to get a good transcript: access to the speech service, hints for it, and a corrected version. */
export const visitTranscripts: Module = ({ api, world }) => {
  api.post('visits/:id/transcript-token', (call) => {
    const visit = ownVisitOf(call)
    if (!isActive(visit)) requireAgreement(world, call.user)
    return { token: giveCode(world, 'speech', `visit/${visit.id}`, SPEECH_TOKEN_LIFETIME_MS) }
  })

  api.post('visits/:id/transcript-context-prompt', (call) => {
    visitOf(call)
    const { transcript } = call.read(z.object({ transcript: z.array(LINE) }))
    const heard = heardLanguage(transcript.map(({ text }) => text))
    return {
      language: heard && (heard === 'es' ? 'spanish' : 'english'),
      prompt: findingsOf(transcript).summary,
    }
  })

  api.post('visits/:id/enhanced-transcription', (call) => {
    const visit = visitOf(call)
    visit.enhanced_transcription_status = 'pending'
    world.jobs.start({
      name: 'enhancement',
      user: call.user.id,
      run: (ruled) => {
        const isFailed = scenario(['failed'], ruled, visit.name) !== undefined
        const script = consultationOf(visit, world.collection('patients').get(visit.patient_id))
        visit.enhanced_transcription_status = isFailed ? 'failed' : 'ready'
        visit.enhanced_transcription = isFailed ? null : enhance(script, visit.transcription)
      },
    })
    return {}
  })
}
