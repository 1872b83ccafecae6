import type { DesktopCapturerSource, DisplayMediaRequestHandlerHandlerRequest, Session } from 'electron'
import { expect, test } from 'vitest'
import { standIn } from '../../src/config/testing/stand-in'
import { registerLoopbackCapture } from './loopback-capture'

const OWN_PAGE = 'file:///app/dist/index.html#/visits/7/session'
const SCREENS = ['screen:1:0', 'screen:2:0'].map((id) => standIn<DesktopCapturerSource>({ id }))

/** What a page at the address gets when it asks for the display. */
function ask(address: string, getSources: () => Promise<DesktopCapturerSource[]>) {
  return new Promise((resolve) => {
    const request = standIn<DisplayMediaRequestHandlerHandlerRequest>({ frame: { url: address } })
    const session: Pick<Session, 'setDisplayMediaRequestHandler'> = {
      setDisplayMediaRequestHandler: (handler) => handler?.(request, resolve),
    }
    registerLoopbackCapture({
      session,
      desktopCapturer: { getSources },
      isOwnPage: (url) => url.startsWith('file:///app/'),
    })
  })
}

test.each([
  [
    'the first screen with all sound',
    OWN_PAGE,
    () => Promise.resolve(SCREENS),
    { video: SCREENS[0], audio: 'loopback' },
  ],
  ['nothing without a screen', OWN_PAGE, () => Promise.resolve([]), null],
  ['nothing when the screens cannot be listed', OWN_PAGE, () => Promise.reject(new Error('no access')), null],
  ['nothing as another site', 'https://news.example/', () => Promise.resolve(SCREENS), null],
])('a page gets %s', async (_what, address, getSources, answer) => {
  expect(await ask(address, getSources)).toEqual(answer)
})
