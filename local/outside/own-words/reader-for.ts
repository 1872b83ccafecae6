import type { World } from '../../core/world/world.ts'
import type { StoredVisit } from '../../domains/visit/stored.ts'
import { consultationOf, wishedConsultation } from '../../scripts/catalogue.ts'
import { mainLanguage } from '../../scripts/transcript.ts'
import type { SpeechReader } from './speech-reader.ts'

/**
 * Who reads what is really said in a visit, or in a dictation into other applications. Nobody does when a made-up
 * consultation is played: because somebody wished it, or because it is in Spanish, which is not understood.
 */
export function readerFor(world: World, visit: StoredVisit | undefined): SpeechReader | undefined {
  const { settings, speechReader } = world
  if (settings.plays_consultations) return undefined
  if (!visit) return speechReader
  const usual = consultationOf(visit, world.collection('patients').get(visit.patient_id))
  return wishedConsultation(visit.name) || mainLanguage(usual) === 'es' ? undefined : speechReader
}
