import { bytesIn, type PlacedAudio } from '../../stretches'
import type { AudioDisk, DiskRecording } from '../audio-disk'

/** A disk that does one thing after the other, each after `delay`. */
export function createMemoryDisk(delay = () => Promise.resolve()) {
  const recordings = new Map<string, DiskRecording>()
  let audio: (PlacedAudio & { id: string })[] = []
  let last: Promise<unknown> = Promise.resolve()
  const inTurn = <Result>(act: () => Result): Promise<Result> => {
    const result = last.then(delay).then(act)
    last = result
    return result
  }
  const disk: AudioDisk = {
    recordings: () => inTurn(() => structuredClone([...recordings.values()])),
    save: (recording, added) =>
      inTurn(() => {
        const { id, page, stretches } = recording
        const known = recordings.get(id)
        if (known && known.page !== page) return undefined
        if (!known && bytesIn(stretches) > (added?.bytes.length ?? 0)) return 'lost'
        recordings.set(id, structuredClone(recording))
        const firstByte = stretches.find(({ from, to }) => from < to)?.from ?? Infinity
        audio = audio.filter((each) => each.id !== id || each.from + each.bytes.length > firstByte)
        if (added)
          audio = [...audio.filter((each) => each.id !== id || each.from < added.from), { id, ...added }]
        return undefined
      }),
    take: (id, { from, to }) =>
      inTurn(() => {
        const recording = recordings.get(id)
        if (!recording) return []
        if (recording.page !== from) return 'refused'
        recordings.set(id, { ...recording, page: to })
        return audio.filter((each) => each.id === id)
      }),
    remove: (id, page) =>
      inTurn(() => {
        if (recordings.get(id)?.page !== page) return
        recordings.delete(id)
        audio = audio.filter((each) => each.id !== id)
      }),
  }
  return { disk, isEmpty: () => recordings.size === 0 && audio.length === 0 }
}
