import type { Transcriber } from './transcriber'

/**
 * The connection that is being opened, with its token. Whoever waits for it may leave, and the next one takes it over: a
 * session that ends before it is connected needs no second one.
 */
export function createOpening(open: (limitMs: number, signal: AbortSignal) => Promise<Transcriber>) {
  let underWay: { transcriber: Promise<Transcriber>; calledOff: AbortController } | null = null

  function begin(limitMs: number) {
    const calledOff = new AbortController()
    const begun = { transcriber: open(limitMs, calledOff.signal), calledOff }
    begun.transcriber.catch(() => {
      if (underWay === begun) underWay = null
    })
    return begun
  }

  return {
    transcriber: (limitMs: number) => (underWay ??= begin(limitMs)).transcriber,
    taken: () => void (underWay = null),
    callOff: () => {
      underWay?.calledOff.abort()
      underWay = null
    },
  }
}
