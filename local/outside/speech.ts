import { z } from 'zod'
import type { Services } from '../core/server/module.ts'
import { redeemCode } from '../core/people/one-time-codes.ts'
import type { World } from '../core/world/world.ts'
import type { StoredVisit } from '../domains/visit/stored.ts'
import { consultationOf } from '../scripts/catalogue.ts'
import type { Consultation } from '../scripts/consultation.ts'
import { OwnWords } from './own-words/own-words.ts'
import { readerFor } from './own-words/reader-for.ts'
import { SAMPLE_RATE } from './own-words/speech-reader.ts'
import { type Place, ReadOutScript } from './read-out-script.ts'
import type { RecogniserOptions } from './recogniser.ts'
import { lastWords, SpeechSession } from './speech-session.ts'
import { SPEECH_SETTINGS, type SpeechSettings } from './speech-settings.ts'

const WORD_MS = 320
const ANSWER_MS = 300

/**
 * Live speech-to-text. One connection: `Begin`, a few `Turn`s for each turn, the last one when it is over, then
 * `Termination`. An `Error` message comes just before an abnormal close.
 */
export const speech = ({ sockets, world }: Pick<Services, 'sockets' | 'world'>): void => {
  sockets.on(
    '/speech',
    (socket) => {
      const { searchParams } = socket.url
      const occasion = redeemCode(world, 'speech', searchParams.get('token') ?? '')
      if (!occasion) return socket.close(1008, 'Unauthorized Connection: the token is unknown, used or old.')
      const settings = SPEECH_SETTINGS.safeParse(Object.fromEntries(searchParams))
      if (!settings.success) return socket.close(3006, z.prettifyError(settings.error))
      logUnknown(world, settings.data)
      const openRecogniser = recogniserFor(world, occasion, settings.data)
      return new SpeechSession(world, socket, settings.data, openRecogniser).begin()
    },
    lastWords,
  )
}

declare module '../core/world/world.ts' {
  interface Collections {
    /** How far the conversation of a visit has come, by the id of the visit. */
    conversations: Place & { id: number; script: string }
  }
}

/** Who understands what is said on the occasion that a token was given for: `visit/12`, `dictation/1`. */
function recogniserFor(world: World, occasion: string, settings: SpeechSettings) {
  const [kind, id] = occasion.split('/')
  const visit = kind === 'visit' ? world.collection('visits').get(Number(id)) : undefined
  const { language_codes = ['en'], sample_rate, speaker_labels } = settings
  const isReadable = language_codes.includes('en') && sample_rate === SAMPLE_RATE
  const reader = isReadable ? readerFor(world, visit) : undefined
  if (reader) return (options: RecogniserOptions) => new OwnWords(reader, options)
  return (options: RecogniserOptions) =>
    new ReadOutScript({
      ...options,
      ...conversationOf(world, visit),
      wordMs: world.settings.timings['spoken-word'] ?? WORD_MS,
      answerMs: world.settings.timings['speech-answer'] ?? ANSWER_MS,
      isSteady: !speaker_labels,
    })
}

/**
 * What is said, and from where on. A visit's conversation goes on when its connection is replaced by another; every
 * dictation into other applications begins anew.
 */
function conversationOf(
  world: World,
  visit: StoredVisit | undefined,
): { script: Consultation; place: Place } {
  if (!visit) {
    const script = consultationOf({ name: null, visit_type: 'dictation' }, undefined)
    return { script, place: { turn: 0, word: 0, soundingMs: 0 } }
  }
  const script = consultationOf(visit, world.collection('patients').get(visit.patient_id))
  const places = world.collection('conversations')
  const begun = places.get(visit.id)
  const place =
    begun?.script === script.name
      ? begun
      : places.put({ id: visit.id, script: script.name, turn: 0, word: 0, soundingMs: 0 })
  return { script, place }
}

function logUnknown(world: World, settings: object): void {
  const unknown = Object.entries(settings).filter(([name]) => !(name in SPEECH_SETTINGS.shape))
  if (unknown.length === 0) return
  const properties = Object.fromEntries(unknown)
  world.log.add({ kind: 'event', source: 'speech', name: 'unknown_parameters', properties })
}
