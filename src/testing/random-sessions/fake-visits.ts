import { z } from 'zod'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import type { fakeBackend } from '@/config/testing/fake-backend'
import { visitDetail } from '@/services/live-session/live-visit/visit-fixture'
import { browser, WORD_MS } from './fake-browser'

type Trouble = 'refused' | 'no answer' | 'lost answer'

/** What this side reads of a visit. */
const storedSchema = z.looseObject({
  status: z.string(),
  transcription: z.array(z.object({ text: z.string(), speaker: z.string() })).default([]),
  personal_notes: z.string().nullish(),
})

export const wordsOf = (line: string) => line.split(' ').map((word) => Number(word.slice(1)))

/** The backend and its storage: what they hold of each visit, and how they answer from now on. */
export const backend = {
  answerMs: 100,
  visits: new Map<number, z.infer<typeof storedSchema>>(),
  uploads: new Map<number, { visitId: number; bytes: Uint8Array<ArrayBuffer> }>(),
  parts: new Map<string, number>(),
  trouble: { read: null, token: null, save: null, upload: null } as Record<
    'read' | 'token' | 'save' | 'upload',
    Trouble | null
  >,

  reset(pipeline: 'realtime' | 'prerecorded') {
    for (const held of [backend.visits, backend.uploads, backend.parts]) held.clear()
    for (const id of [1, 2]) {
      const visit = visitDetail({
        id,
        status: 'pending',
        transcriptionPipeline: pipeline,
        visitType: 'in_person',
        updatedAt: new Date(browser.clock.now()).toISOString(),
      })
      backend.visits.set(id, storedSchema.parse(toSnakeCaseKeys(visit)))
    }
  },

  transcribedWords: (visitId: number, by?: string) =>
    (backend.visits.get(visitId)?.transcription ?? [])
      .filter(({ speaker }) => by === undefined || speaker === by)
      .flatMap(({ text }) => wordsOf(text)),

  recordedWords: (visitId: number) =>
    [...backend.uploads.values()]
      .filter((upload) => upload.visitId === visitId)
      .flatMap(({ bytes }) =>
        [...new Int16Array(bytes.buffer)].filter((_, index) => index % (WORD_MS * 16) === 0),
      )
      .filter((word) => word > 0),
}

type Refusal = { status: number; code: string; fields?: Record<string, string[]> }

const until = (ms: number) =>
  new Promise<void>((resolve) => void browser.clock.after(ms - browser.clock.now(), resolve))

/** What comes first is answered first. */
let answeredAt = 0
const nextAnswer = () => (answeredAt = Math.max(answeredAt, browser.clock.now() + backend.answerMs))

/** Answers as the network and the troubles of the moment let it. */
async function answer<Answer>(about: keyof typeof backend.trouble, give: () => Answer) {
  const trouble = backend.trouble[about]
  if (!browser.isOnline || !browser.window.isConnected) return 'no answer' as const
  await until(trouble === 'no answer' ? browser.clock.now() + 60_000 : nextAnswer())
  if (trouble === 'no answer' || !browser.isOnline) return 'no answer' as const
  if (trouble === 'refused') return { status: 500, code: 'server_error' }
  const given = give()
  return trouble === 'lost answer' ? ('no answer' as const) : given
}

export function saveVisit(id: number, changes: object): { data: object; status?: undefined } | Refusal {
  const visit = backend.visits.get(id)
  if (!visit) return { status: 404, code: 'not_found' }
  if (visit.status === 'completed') return { status: 409, code: 'visit_already_completed' }
  if ('start_date' in changes && visit.status !== 'pending') {
    return {
      status: 422,
      code: 'validation_failed',
      fields: { start_date: ['Only a planned visit can be moved.'] },
    }
  }
  const updated_at = new Date(browser.clock.now()).toISOString()
  const data = { ...visit, ...toTheMillisecond(changes), updated_at }
  backend.visits.set(id, data)
  return { data }
}

const activeVisit = () =>
  [...backend.visits.values()].find(({ status }) => status === 'in_progress' || status === 'paused') ?? null

/** As a database keeps times. */
const toTheMillisecond = (changes: object): object =>
  JSON.parse(JSON.stringify(changes), (key, value) =>
    key === 'timestamp' ? Math.round(value * 1_000) / 1_000 : value,
  )

function openPart(visitId: number, clientId: string) {
  const id = backend.parts.get(clientId) ?? backend.parts.size + 1
  backend.parts.set(clientId, id)
  if (!backend.uploads.has(id)) backend.uploads.set(id, { visitId, bytes: new Uint8Array() })
  return { data: { id, number: id, status: 'uploading', created_at: '', upload_url: `storage/${id}` } }
}

export const answerRequest: Parameters<typeof fakeBackend>[0] = ({ on, body }) => {
  const [, visitId, , what] = on.split('/')
  const id = Number(visitId)
  if (on.endsWith('transcript-token')) return answer('token', () => ({ data: { token: 'token' } }))
  if (on.endsWith('audio/parts')) {
    return answer('upload', () => openPart(id, z.object({ client_id: z.string() }).parse(body).client_id))
  }
  if (on.endsWith('finish')) {
    return answer('upload', () => ({ data: { id: 1, number: 1, status: 'finished', created_at: '' } }))
  }
  if (what === 'complete') return answer('upload', () => ({ data: backend.visits.get(id) }))
  if (on.startsWith('PUT')) return answer('save', () => saveVisit(id, z.object().loose().parse(body)))
  if (visitId === 'active') return answer('read', () => ({ data: activeVisit() }))
  return answer('read', () => ({ data: backend.visits.get(id) }))
}

function store(id: number, bytes: Uint8Array, range: string): Response {
  const upload = backend.uploads.get(id)
  if (!upload) return new Response(null, { status: 404 })
  const [, from = '', total = '*'] = /^bytes (\d+|\*).*\/(\d+|\*)$/.exec(range) ?? []
  if (from !== '*') {
    const whole = new Uint8Array(Number(from) + bytes.length)
    whole.set(upload.bytes.subarray(0, Number(from)))
    whole.set(bytes, Number(from))
    upload.bytes = whole
  }
  if (total !== '*') return new Response(null, { status: 200 })
  const headers = new Headers({ Range: `bytes=0-${upload.bytes.length - 1}` })
  return new Response(null, { status: 308, headers })
}

/** The last save of a page that is left. */
async function saveOnLeave(request: Request) {
  const changes: object = await request.json()
  const saved = await answer('save', () => saveVisit(Number(/\d+$/.exec(request.url)?.[0]), changes))
  if (saved === 'no answer') throw new TypeError('Failed to fetch')
  return Response.json(saved, { status: saved.status ?? 200 })
}

async function storePiece(address: string, { headers, body }: RequestInit) {
  const range = new Headers(headers).get('Content-Range') ?? ''
  const bytes = new Uint8Array(await new Response(body).arrayBuffer())
  const stored = await answer('upload', () => store(Number(address.split('/')[1]), bytes, range))
  if (stored === 'no answer') throw new TypeError('Failed to fetch')
  return 'code' in stored ? new Response(null, { status: 500 }) : stored
}

browser.fetch = (request, init = {}) =>
  typeof request === 'string' ? storePiece(request, init) : saveOnLeave(request)
