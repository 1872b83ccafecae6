import type { DesktopCapturer, Session } from 'electron'

interface LoopbackCaptureDeps {
  session: Pick<Session, 'setDisplayMediaRequestHandler'>
  desktopCapturer: Pick<DesktopCapturer, 'getSources'>
  /** Nobody is asked, so a site that a window has left for gets nothing. */
  isOwnPage: (address: string) => boolean
}

/** Lets a page on Windows hear what the computer plays: it asks for the display, and its sound comes along. */
export function registerLoopbackCapture({ session, desktopCapturer, isOwnPage }: LoopbackCaptureDeps) {
  async function findFirstScreen() {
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

  session.setDisplayMediaRequestHandler((request, answer) => {
    if (!request.frame || !isOwnPage(request.frame.url)) {
      answer(null)
      return
    }
    // Sound alone is no valid answer; the page drops the picture at once.
    void findFirstScreen().then((video) => answer(video ? { video, audio: 'loopback' } : null))
  })
}
