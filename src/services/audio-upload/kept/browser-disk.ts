import { bytesIn, type PlacedAudio } from '../stretches'
import type { AudioDisk, DiskRecording } from './audio-disk'

/** What is stored in another form needs another version, which sees to what is there. */
const VERSION = 1
const RECORDINGS = 'recordings'
/** Each piece by its recording and the place of its first byte. */
const AUDIO = 'audio'

/** The browser's disk, or undefined where a page gets none. */
export function openBrowserDisk(name: string): AudioDisk | undefined {
  if (typeof indexedDB === 'undefined') return undefined
  let database: Promise<IDBDatabase> | null = null
  const letGo = () => (database = null)

  async function change<Result>(act: (recordings: IDBObjectStore, audio: IDBObjectStore) => Promise<Result>) {
    database ??= open(name, letGo)
    const transaction = await database.then(begin).catch((error: unknown) => {
      // Closed without a word, as some browsers do. The next change opens it again.
      letGo()
      throw error
    })
    const stored = new Promise<void>((resolve, reject) => {
      transaction.addEventListener('complete', () => resolve())
      transaction.addEventListener('abort', () =>
        reject(transaction.error ?? new Error('Nothing was stored')),
      )
    })
    const done = act(transaction.objectStore(RECORDINGS), transaction.objectStore(AUDIO))
    const [result] = await Promise.all([done, stored])
    return result
  }

  return {
    recordings: () => change((recordings) => answerOf<DiskRecording[]>(recordings.getAll())),

    save: (recording, added) =>
      change(async (recordings, audio) => {
        const { id, page, stretches } = recording
        const known = await find(recordings, id)
        if (known && known.page !== page) return undefined
        if (!known && bytesIn(stretches) > (added?.bytes.length ?? 0)) return 'lost'
        recordings.put(recording)
        if (added) {
          audio.delete(audioOf(id, added.from))
          audio.put(added, [id, added.from])
        }
        const firstByte = stretches.find(({ from, to }) => from < to)?.from ?? Infinity
        const keys = await answerOf(audio.getAllKeys(audioOf(id, 0, firstByte)))
        for (const key of firstByte === Infinity ? keys : keys.slice(0, -1)) audio.delete(key)
        return undefined
      }),

    take: (id, { from, to, until }) =>
      change(async (recordings, audio) => {
        const known = await find(recordings, id)
        if (!known) return []
        if (known.page !== from || Date.now() > until) return 'refused'
        recordings.put({ ...known, page: to })
        return answerOf<PlacedAudio[]>(audio.getAll(audioOf(id)))
      }),

    remove: (id, page) =>
      change(async (recordings, audio) => {
        const known = await find(recordings, id)
        if (known?.page !== page) return
        recordings.delete(id)
        audio.delete(audioOf(id))
      }),
  }
}

const begin = (database: IDBDatabase) => database.transaction([RECORDINGS, AUDIO], 'readwrite')

async function open(name: string, closed: () => void) {
  const request = indexedDB.open(name, VERSION)
  request.addEventListener('upgradeneeded', () => {
    request.result.createObjectStore(RECORDINGS, { keyPath: 'id' })
    request.result.createObjectStore(AUDIO)
  })
  const database = await answerOf(request)
  database.addEventListener('close', closed)
  // A newer page waits until this one has let go.
  database.addEventListener('versionchange', () => {
    database.close()
    closed()
  })
  return database
}

const find = (recordings: IDBObjectStore, id: string) =>
  answerOf<DiskRecording | undefined>(recordings.get(id))

const audioOf = (id: string, from = 0, to = Infinity) => IDBKeyRange.bound([id, from], [id, to])

const answerOf = <Answer>(request: IDBRequest<Answer>) =>
  new Promise<Answer>((resolve, reject) => {
    request.addEventListener('success', () => resolve(request.result))
    request.addEventListener('error', () => reject(request.error ?? new Error('The disk gave no reason')))
  })
