import { mergeTests } from '@playwright/test'
import { WebSocket } from 'ws'
import { findOrInstallChromium, QUIET_BROWSER } from '../scripts/chromium.ts'
import { type VirtualScreen, WANTED } from '../scripts/virtual-screen.ts'
import { expect, test as base } from './fixtures.ts'
import { test as onScreen } from './virtual-screen.ts'

export { expect }

/** The browser's own questions, by the names that it has for them. */
const WHICH_TAB = 'DesktopMediaPickerDialogView'
const MAY_HEAR = 'PermissionPromptBubble'

/** There the browser tells what it draws around its pages. Each screen has a number of its own. */
const portOf = ({ DISPLAY }: VirtualScreen) => 9_600 + Number(DISPLAY.slice(1))

/** Answers the browser's questions with real keys. */
class Hand {
  constructor(private readonly screen: VirtualScreen) {}

  private press = (...keys: string[]) => void this.screen.act('key', ...keys)
  private isAsked = (question: string) => async () =>
    (await readWindows(portOf(this.screen))).includes(question)

  /** The other tab of the window. */
  async shareTab({ withSound = true } = {}) {
    await expect.poll(this.isAsked(WHICH_TAB)).toBe(true)
    this.press('shift+Tab', ...(withSound ? [] : ['space']), 'shift+Tab')
    await this.answer(WHICH_TAB, 'Down', 'Return')
  }

  async allowMicrophone() {
    await expect.poll(this.isAsked(MAY_HEAR)).toBe(true)
    this.press('Tab', 'Tab')
    await this.answer(MAY_HEAR, 'Return')
  }

  /** A question that has just opened takes no answer yet. */
  private answer = (question: string, ...keys: string[]) =>
    expect(async () => {
      this.press(...keys)
      await expect.poll(this.isAsked(question), { timeout: 10_000 }).toBe(false)
    }).toPass()

  /** The runner tells each page that it is looked at; the window's title knows. */
  expectInFront = (title: string) =>
    expect.poll(() => this.screen.act('getwindowfocus', 'getwindowname')).toContain(title)
}

/** A window as people have it: the browser asks for a tab and for the microphone, and real keys answer. */
export const test = mergeTests(base, onScreen).extend<{ hand: Hand }>({
  launchOptions: [
    async ({ launchOptions: { env }, virtualScreen }, provide) =>
      provide({
        executablePath: findOrInstallChromium(),
        args: [
          '--use-fake-device-for-media-stream',
          ...(virtualScreen ? [`--enable-ui-devtools=${portOf(virtualScreen)}`] : []),
          ...QUIET_BROWSER,
        ],
        env,
      }),
    { scope: 'worker' },
  ],
  headless: false,
  hand: async ({ virtualScreen }, provide) => {
    test.skip(!virtualScreen, `Needs ${WANTED}.`)
    if (virtualScreen) await provide(new Hand(virtualScreen))
  },
})

const readWindows = (port: number) =>
  new Promise<string>((resolve, reject) => {
    const browser = new WebSocket(`ws://127.0.0.1:${port}/0`)
    browser.on('error', reject)
    browser.on('open', () => {
      browser.send(JSON.stringify({ id: 1, method: 'DOM.enable' }))
      browser.send(JSON.stringify({ id: 2, method: 'DOM.getDocument' }))
    })
    browser.on('message', (data: Buffer) => {
      const message = data.toString()
      if (!message.startsWith('{"id":2')) return
      resolve(message)
      browser.close()
    })
  })
