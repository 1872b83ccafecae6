import type { BrowserWindow, Point } from 'electron'
import { hitTestAt } from './hit-test'

const HIT_TEST_INTERVAL_MS = 60

type Widget = Pick<BrowserWindow, 'isDestroyed' | 'isVisible' | 'getBounds' | 'setIgnoreMouseEvents'> & {
  webContents: Pick<
    BrowserWindow['webContents'],
    'executeJavaScript' | 'isLoadingMainFrame' | 'sendInputEvent'
  >
}

/**
 * The widget's window covers the screen, but is there only where its page draws something: everywhere else the mouse
 * reaches the applications behind.
 */
export function startClickThrough(widget: Widget, getPointer: () => Point): () => boolean {
  let isInteractive = true

  /** macOS changes the pointer's shape only when it moves, so the page is told of a move. */
  function setInteractive(next: boolean, { x, y }: Point = { x: 0, y: 0 }) {
    if (next === isInteractive || widget.isDestroyed()) return
    isInteractive = next
    if (next) widget.setIgnoreMouseEvents(false)
    else widget.setIgnoreMouseEvents(true, { forward: true })
    widget.webContents.sendInputEvent({ type: next ? 'mouseMove' : 'mouseLeave', x, y })
  }

  async function testHit() {
    const pointer = getPointer()
    const { x: left, y: top, width, height } = widget.getBounds()
    const at = { x: pointer.x - left, y: pointer.y - top }
    const isInside = at.x >= 0 && at.y >= 0 && at.x < width && at.y < height
    // For a page that loads, the platform answers only once it has loaded.
    if (isInside && !widget.webContents.isLoadingMainFrame()) await askPage(at)
    else setInteractive(false)
  }

  async function askPage(at: Point) {
    try {
      const answer: unknown = await widget.webContents.executeJavaScript(hitTestAt(at.x, at.y))
      setInteractive(answer === true, at)
    } catch {
      setInteractive(false) // the page is gone
    }
  }

  setInteractive(false)
  const timer = setInterval(() => {
    if (widget.isDestroyed()) clearInterval(timer)
    else if (widget.isVisible()) void testHit()
  }, HIT_TEST_INTERVAL_MS)

  return () => isInteractive
}
