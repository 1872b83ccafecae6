import type { World } from '../../core/world/world.ts'
import type { StoredVisit } from '../visit/stored.ts'
import type { StoredAudioPart } from './stored.ts'
import { startTranscription } from './transcription.ts'

/** Each device says every 20 seconds that its part still grows. */
const GROWS_FOR_MS = 30_000

export const partsOf = (world: World, { id }: StoredVisit): StoredAudioPart[] =>
  world.collection('audio_parts').filter(({ visit_id }) => visit_id === id)

export const uploadOf = (world: World, { upload_id }: StoredAudioPart) =>
  world.collection('audio_uploads').get(upload_id)

/**
 * A device that has sent all of its own knows nothing of the others. So an ended visit waits for each part that was
 * announced a moment ago. Of a device that has fallen silent it takes what has come.
 */
export function transcribeOnceSent(world: World, visit: StoredVisit): void {
  const { completed_at } = visit
  const open = partsOf(world, visit).filter(({ status }) => status === 'uploading')
  const growing = open.filter((part) => uploadOf(world, part)?.state !== 'complete')
  const waitMs = Math.max(0, ...growing.map((part) => part.announced_at + GROWS_FOR_MS - world.clock.now()))
  if (waitMs > 0) {
    world.clock.after(waitMs, () => {
      const isStillWaiting = visit.transcription_status === 'uploading' && visit.completed_at === completed_at
      if (isStillWaiting) transcribeOnceSent(world, visit)
    })
    return
  }
  for (const part of open) close(world, part)
  startTranscription(world, visit)
}

/** An upload still open keeps what it holds; an empty one goes. */
function close(world: World, part: StoredAudioPart): void {
  const upload = uploadOf(world, part)
  if (!upload?.held) return discard(world, part)
  upload.state = 'complete'
  part.status = 'finished'
  return undefined
}

export function discard(world: World, part: StoredAudioPart): void {
  part.status = 'discarded'
  const upload = uploadOf(world, part)
  if (upload) upload.state = 'discarded'
}
