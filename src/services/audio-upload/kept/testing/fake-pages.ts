import type { AudioPiece, PieceAnswer } from '../../put-audio-piece'
import { createAudioUploadQueue } from '../../upload-queue'
import type { AudioDisk } from '../audio-disk'
import { keepOnDisk } from '../audio-on-disk'
import { keepForReload, recallAfterReload } from '../reload-memory'

const VISIT = 12
/** The storage takes four samples at a time. */
const PIECE_BYTES = 8

class Refusal extends Error {}

/** Pages of one browser that record the same visit, and what its backend and storage get from them. */
export function startBrowser(disk: AudioDisk, delay = () => Promise.resolve()) {
  const living = new Set<string>()
  const parts: { clientId: string; samples: number[]; isWhole: boolean }[] = []
  const browser = {
    isOnline: true,
    user: 'Ann' as string | undefined,
    isVisitOver: false,
    /** The page that said last that the audio is complete. Once the visit has ended, nothing more is taken then. */
    completedBy: null as string | null,
    /** What somebody was told of. */
    complaints: [] as string[],
    storedSamples: () => parts.map(({ samples }) => samples),
    openPage,
  }
  const isClosed = () => browser.isVisitOver && browser.completedBy !== null
  let pages = 0

  function store({ bytes, offset, totalBytes, uploadUrl }: AudioPiece): PieceAnswer {
    const part = parts[Number(uploadUrl)]
    if (!part || part.isWhole || isClosed()) return { status: 'complete' }
    // What it holds already is skipped.
    const added = [...new Uint16Array(bytes.slice().buffer)].slice(part.samples.length - offset / 2)
    if (offset / 2 <= part.samples.length) part.samples.push(...added)
    const confirmedBytes = part.samples.length * 2
    part.isWhole = confirmedBytes === totalBytes
    return part.isWhole ? { status: 'complete' } : { status: 'incomplete', confirmedBytes }
  }

  function startPart(clientId: string) {
    if (isClosed()) throw new Refusal()
    if (parts.every((part) => part.clientId !== clientId)) {
      parts.push({ clientId, samples: [], isWhole: false })
      browser.completedBy = null
    }
    const id = parts.findIndex((part) => part.clientId === clientId)
    return { id, number: id + 1, status: 'uploading' as const, createdAt: '', uploadUrl: String(id) }
  }

  function openPage(maxPendingBytes = Infinity) {
    const page = `page ${(pages += 1)}`
    living.add(page)
    /** A page that is gone begins nothing more and hears no answer. */
    const whileAlive = async <Answer>(ask: () => Promise<Answer>): Promise<Answer> => {
      if (!living.has(page)) await new Promise(() => {})
      const answer = await ask()
      if (!living.has(page)) await new Promise(() => {})
      return answer
    }
    const answer = async <Answer>(act: () => Answer) => {
      if (!browser.isOnline) throw new TypeError('Failed to fetch')
      const answered = await whileAlive(async () => act())
      await whileAlive(delay)
      if (!browser.isOnline) throw new TypeError('Failed to fetch')
      return answered
    }
    const onDisk = keepOnDisk({
      disk: {
        recordings: () => whileAlive(() => disk.recordings()),
        save: (...about) => whileAlive(() => disk.save(...about)),
        take: (...about) => whileAlive(() => disk.take(...about)),
        remove: (...about) => whileAlive(() => disk.remove(...about)),
      },
      page,
      livingPages: async () => [...living],
      user: () => browser.user,
      onLost: (_, user) => browser.complaints.push(`lost words of ${user}`),
    })
    const queue = createAudioUploadQueue({
      alignedBytes: PIECE_BYTES,
      maxPieceBytes: PIECE_BYTES,
      maxPendingBytes,
      api: {
        startPart: (_, clientId) => answer(() => startPart(clientId)),
        finishPart: () => answer(() => null),
        completeAudio: () => answer(() => (browser.completedBy = page)),
        isVisitOver: () => answer(() => browser.isVisitOver),
        outcomeOf: (error) => (error instanceof Refusal ? 'rejected' : 'retry'),
      },
      sendChunk: (piece) => answer(() => store(piece)),
      recalled: recallAfterReload(onDisk),
      disk: onDisk,
    })
    // Somebody is signed in.
    queue.onAudioRefused(() => browser.complaints.push('refused'))
    return {
      queue,
      hear: (...samples: number[]) =>
        queue.record(VISIT)(Uint16Array.from(samples).buffer, samples.length / 16),
      /** The clinician ends the visit here. */
      endVisit: () => {
        browser.isVisitOver = true
        queue.endRecording(VISIT)
      },
      /** Another page goes on with it. */
      giveWay: () => queue.endRecording(VISIT),
      crash: () => void living.delete(page),
      leave: () => {
        keepForReload(queue.recordings(), onDisk)
        living.delete(page)
      },
    }
  }
  return browser
}
