import { z } from 'zod'
import { created } from '../core/server/answers.ts'
import type { Call } from '../core/server/call.ts'
import type { Module } from '../core/server/module.ts'
import { invalid, refuse } from '../core/server/refusal.ts'
import { newSecret } from '../core/people/sessions.ts'
import type { World } from '../core/world/world.ts'
import { newAudioUpload, writeDown } from '../outside/audio-uploads.ts'
import { readerFor } from '../outside/own-words/reader-for.ts'
import { discard, partsOf, transcribeOnceSent, uploadOf } from './audio/parts.ts'
import { type StoredAudioPart, toAudioPart } from './audio/stored.ts'
import { ownVisitOf } from './visit/access.ts'
import { toVisitDetail } from './visit/answers.ts'
import { AUDIO_LIFETIME_MS, complete } from './visit/recording.ts'
import type { StoredVisit } from './visit/stored.ts'

const MOST_PARTS = 50
const PIECE_BYTES = 262_144
const LARGEST_FILE_BYTES = 1024 ** 3

const AUDIO_FILE = z.object({
  client_id: z.string(),
  duration_seconds: z.number().positive().transform(Math.round),
  extension: z.enum(['mp3', 'm4a', 'wav', 'aac', 'ogg', 'opus', 'flac', 'webm']),
  size_bytes: z.int().positive().max(LARGEST_FILE_BYTES, 'Choose a file of up to 1 GiB.'),
})

/** The recorded audio of visits that the server transcribes: stretches of a recording, or one whole file. */
export const audio: Module = ({ api, world }) => {
  api.post('visits/:id/audio/parts', (call) => {
    const visit = ownVisitOf(call)
    const { client_id } = call.read(z.object({ client_id: z.string() }))
    const known = partsOf(world, visit).find((part) => part.client_id === client_id)
    if (known?.status === 'finished') refuse('audio_part_finished')
    if (known?.status === 'discarded') refuse('audio_part_discarded')
    if (visit.transcription_pipeline !== 'prerecorded') refuse('not_prerecorded_visit')
    refuseExpired(world, visit)
    if (['processing', 'ready', 'failed'].includes(visit.transcription_status)) refuse('audio_upload_closed')
    if (!known && partsOf(world, visit).length >= MOST_PARTS) refuse('too_many_audio_parts')
    // More will come, also where another device has sent the last of its own.
    visit.is_audio_complete = false
    if (!known) return created(toUpload(world, addPart(world, visit, client_id)))
    known.announced_at = world.clock.now()
    return toUpload(world, known)
  })

  api.post('visits/:id/audio/parts/:partId/finish', (call) => {
    const visit = ownVisitOf(call)
    const part = partsOf(world, visit).find(({ id }) => id === call.id('partId')) ?? refuse('not_found')
    if (part.status === 'discarded') refuse('audio_part_discarded')
    if (uploadOf(world, part)?.state !== 'complete') refuse('audio_part_not_uploaded')
    part.status = 'finished'
    return toAudioPart(part)
  })

  api.post('visits/:id/audio/file', (call) => {
    const visit = ownVisitOf(call)
    const { client_id, duration_seconds } = readFile(call)
    const known = partsOf(world, visit).find((part) => part.client_id === client_id)
    if (known) return toUpload(world, known)
    if (!takesAnotherFile(visit)) refuse('visit_already_completed')
    for (const part of partsOf(world, visit)) discard(world, part)
    Object.assign(visit, { status: 'pending', completed_at: null, is_audio_complete: false })
    visit.transcription_pipeline = 'uploaded'
    visit.transcription_status = 'uploading'
    visit.duration = duration_seconds
    return created(toUpload(world, addPart(world, visit, client_id)))
  })

  api.post('visits/:id/audio/complete', (call) => {
    const visit = ownVisitOf(call)
    refuseExpired(world, visit)
    if (visit.transcription_pipeline === 'uploaded' && visit.status === 'pending')
      complete(world, visit, null)
    visit.is_audio_complete = true
    if (visit.status === 'completed' && ['uploading', 'failed'].includes(visit.transcription_status))
      transcribeOnceSent(world, visit)
    return toVisitDetail(world, call.user, visit)
  })
}

function readFile(call: Call): z.output<typeof AUDIO_FILE> {
  const file = call.read(AUDIO_FILE)
  const most = call.user.max_session_seconds
  if (most !== null && file.duration_seconds > most)
    invalid({ duration_seconds: 'The recording is too long.' })
  return file
}

/** As long as nothing came out of the last one. */
const takesAnotherFile = (visit: StoredVisit) =>
  visit.status === 'pending' ||
  (visit.transcription_pipeline === 'uploaded' &&
    visit.transcription_status !== 'processing' &&
    visit.transcription.length === 0)

function addPart(world: World, visit: StoredVisit, client_id: string): StoredAudioPart {
  const upload = world.collection('audio_uploads').put(newAudioUpload(newSecret()))
  // Uploaded files are compressed, and nothing here can open them.
  const reader = visit.transcription_pipeline === 'prerecorded' ? readerFor(world, visit) : undefined
  if (reader) writeDown(upload, reader)
  return world.collection('audio_parts').add({
    visit_id: visit.id,
    number: partsOf(world, visit).length + 1,
    status: 'uploading',
    created_at: world.clock.time(),
    client_id,
    announced_at: world.clock.now(),
    upload_id: upload.id,
  })
}

function toUpload(world: World, part: StoredAudioPart) {
  const upload_url = `${world.origin}/storage/audio/${part.upload_id}`
  return { ...toAudioPart(part), upload_url, piece_bytes: PIECE_BYTES }
}

function refuseExpired(world: World, { status, completed_at }: StoredVisit): void {
  if (status !== 'completed' || !completed_at) return
  if (world.clock.now() - Date.parse(completed_at) > AUDIO_LIFETIME_MS) refuse('audio_expired')
}
