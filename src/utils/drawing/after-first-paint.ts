import { pause } from '../waiting'
import { whenIdle } from './when-idle'

/** A tab opened in the background paints nothing until it is looked at. */
const LONGEST_WAIT_MS = 5_000

/** Settles once the first screen is drawn and the browser has time, for all that this screen can do without. */
export async function afterFirstPaint() {
  await Promise.race([firstPaint(), pause(LONGEST_WAIT_MS)])
  await new Promise<void>((resolve) => void whenIdle(resolve, LONGEST_WAIT_MS))
}

function firstPaint() {
  return new Promise<void>((resolve) => {
    const observer = new PerformanceObserver((paints) => {
      if (paints.getEntriesByName('first-contentful-paint').length === 0) return
      observer.disconnect()
      resolve()
    })
    observer.observe({ type: 'paint', buffered: true })
  })
}
