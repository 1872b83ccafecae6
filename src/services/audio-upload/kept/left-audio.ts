import { pause, withTimeLimit } from '@/utils/waiting'
import { PendingAudio } from '../pending-audio'
import { createPump } from '../pump'
import type { EarlierAudio, Recording } from '../recording'
import { assemble, bytesIn } from '../stretches'
import type { DiskRecording, PageWithDisk } from './audio-disk'
import type { DiskCopy } from './disk-copy'
import { fromKept, type KeptRecording } from './kept-recording'

/** Nobody waits longer for a disk that doesn't answer. */
const ANSWER_TIME_MS = 5_000
/** Hours of audio take a while. */
const READING_TIME_MS = 60_000
/** Time enough to come back after a holiday. Patients' voices don't stay on a device for ever. */
const LONGEST_KEPT_MS = 30 * 24 * 3_600_000

type IsWanted = (recording: KeptRecording) => boolean

/** What other pages have on the disk. */
export function createLeftAudio({ disk, page, livingPages, user, onLost }: PageWithDisk, copy: DiskCopy) {
  let takeOver = (_recording: Recording) => {}

  /** What a page has left, unless another one has gone on with it. */
  async function read({ id, visitId, stretches }: KeptRecording, from: string): EarlierAudio['audio'] {
    const taken = disk.take(id, { from, to: page, until: Date.now() + ANSWER_TIME_MS })
    const pieces = await withTimeLimit(taken, READING_TIME_MS, 'The disk does not answer').catch(() => null)
    if (!pieces || pieces === 'refused') return 'elsewhere'
    // Sent by another page. The browser may bring back a tab that was closed before, with all that it knew then.
    if (pieces.length === 0 && bytesIn(stretches) > 0) return 'elsewhere'
    const audio = assemble(stretches, pieces)
    const person = user()
    if (!audio && person !== undefined) onLost(visitId, person)
    return audio ?? 'lost'
  }

  const findOthers = async () => (await disk.recordings()).filter((recording) => recording.page !== page)

  /** A disk that doesn't answer holds none. */
  const inTime = (look: Promise<boolean>) =>
    withTimeLimit(look, ANSWER_TIME_MS, 'The disk does not answer').catch(() => false)

  async function takeAll(isWanted: IsWanted) {
    const person = user()
    if (person === undefined) return
    const others = await findOthers()
    const living = await livingPages()
    const left = others.filter((recording) => !living.includes(recording.page))
    // Each comes before those that are here already.
    const newestFirst = left.toSorted((one, other) => other.lastAudioAt - one.lastAudioAt)
    for (const recording of newestFirst) await takeOne(recording, person, isWanted(recording))
  }

  async function takeOne(recording: DiskRecording, person: string, isWanted: boolean) {
    const { id, stretches, page: from, lastAudioAt } = recording
    // Nobody hears the patients of somebody else.
    if (recording.user !== person || Date.now() - lastAudioAt > LONGEST_KEPT_MS) {
      await disk.remove(id, from)
      onLost(recording.visitId, recording.user)
      return
    }
    if (!isWanted) return
    const audio = await read(recording, from)
    if (audio === 'elsewhere') return
    if (user() !== person) {
      // Their session has just ended, and the next page finds it again.
      await disk.take(id, { from: page, to: from, until: Infinity })
      return
    }
    if (audio === 'lost') {
      await disk.remove(id, page)
      return
    }
    const pending = PendingAudio.offered(audio, stretches, recording.pieceBytes)
    takeOver(fromKept(recording, pending, pending.end))
  }

  let wanted: IsWanted[] = []
  const { pump: take } = createPump(() => {
    const asked = wanted
    wanted = []
    return takeAll((recording) => asked.some((isWanted) => isWanted(recording))).catch(() => {})
  })

  return {
    read,
    onLeft: (listener: typeof takeOver) => void (takeOver = listener),

    /** Audio of a page that has crashed or was closed goes on here. */
    async takeLeft(isWanted: IsWanted = () => true) {
      wanted.push(isWanted)
      await Promise.race([take(), pause(ANSWER_TIME_MS)])
    },

    /** Also by a page that is about to go. */
    isHeldElsewhere: (visitId: number) =>
      inTime(findOthers().then((others) => others.some((each) => each.visitId === visitId))),

    /** Whether another page still has audio of the visit to send. Then that one says when it is complete. */
    isSentElsewhere(visitId: number) {
      const isUnfinished = (each: DiskRecording) =>
        each.visitId === visitId && each.part.status !== 'finished'
      const look = async () => {
        await copy.save()
        return (await findOthers()).some(isUnfinished)
      }
      return inTime(look())
    },
  }
}
