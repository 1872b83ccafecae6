import type { DesktopCapturer, Session } from 'electron'

interface LoopbackCaptureDeps {
  session: Pick<Session, 'setDisplayMediaRequestHandler'>
  desktopCapturer: DesktopCapturer
}

/** Lets a page on Windows hear what the computer plays: it asks for the display, and its sound comes along. */
export function registerLoopbackCapture({ session, desktopCapturer }: LoopbackCaptureDeps) {
  async function firstScreen() {
    try {
      const screens = await desktopCapturer.getSources({
        types: ['screen'],
        thumbnailSize: { width: 0, height: 0 },
      })
      return screens[0]
    } catch (failure) {
      console.error('[loopback-capture] no screen source to pair with loopback audio:', failure)
      return undefined
    }
  }

  session.setDisplayMediaRequestHandler((_request, answer) => {
    // Sound alone is no valid answer; the page drops the picture at once.
    void firstScreen().then((video) => answer(video ? { video, audio: 'loopback' } : null))
  })
}
