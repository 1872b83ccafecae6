import { expect } from '@playwright/test'

/** A hand holds a button for a tenth of a second. */
const PRESS_MS = 80
const LONGEST_SEARCH_MS = 120_000

/** Runs in the page, and knows nothing but what it is given. */
type InPage<Given extends unknown[], Result> = (...given: Given) => Result

/** A new device's window. Whatever lies under its mouse gets the press, as under a hand. */
export class SafariWindow {
  private constructor(
    private readonly session: string,
    private readonly origin: string,
  ) {}

  static async open(driver: string, origin: string): Promise<SafariWindow> {
    const args = ['--automation', '--enable-media-stream=true', '--enable-mock-capture-devices=true']
    const capabilities = { alwaysMatch: { 'webkitgtk:browserOptions': { args } } }
    const { sessionId } = await ask('POST', `${driver}/session`, { capabilities })
    const window = new SafariWindow(`${driver}/session/${sessionId}`, origin)
    await ask('POST', `${window.session}/window/rect`, { x: 0, y: 0, width: 1440, height: 900 })
    return window
  }

  close = () => ask('DELETE', this.session)
  goTo = (path: string) => ask('POST', `${this.session}/url`, { url: `${this.origin}${path}` })
  run = (script: string, args: unknown[] = []) =>
    ask('POST', `${this.session}/execute/sync`, { script, args })
  /** A PNG file in base64. */
  draw = (): Promise<string> => ask('GET', `${this.session}/screenshot`)

  read<Given extends unknown[], Result>(inPage: InPage<Given, Result>, ...given: Given): Promise<Result> {
    return this.run(`return (${inPage.toString()})(...arguments)`, given)
  }

  /** Waits for a text, or a button of this name. */
  see = (text: string) => expect.poll(() => this.read(isThere, text), text).toBe(true)

  /** The button, link or field of this name, once nothing lies over it. */
  press = (name: string) => this.pressOn(findByName, name)

  /** The middle of what is found, once it is there. */
  async pressOn<Given extends unknown[]>(
    find: InPage<Given, Element | null | undefined>,
    ...given: Given
  ): Promise<void> {
    await expect(async () => {
      const origin = await this.read(find, ...given)
      expect(origin, `${find.name} ${given.join(' ')}`).toBeTruthy()
      await this.act('pointer', [
        { type: 'pointerMove', origin, x: 0, y: 0 },
        { type: 'pointerDown', button: 0 },
        { type: 'pause', duration: PRESS_MS },
        { type: 'pointerUp', button: 0 },
      ])
    }).toPass({ timeout: LONGEST_SEARCH_MS })
  }

  /** Into what has the focus. */
  type = (text: string) =>
    this.act(
      'key',
      text.split('').flatMap((value) => ['keyDown', 'keyUp'].map((type) => ({ type, value }))),
    )

  private act = (type: 'pointer' | 'key', actions: object[]) =>
    ask('POST', `${this.session}/actions`, { actions: [{ type, id: type, actions }] })
}

/** Runs in the page. */
const isThere = (text: string) =>
  document.body.innerText.includes(text) || document.querySelector(`[aria-label="${text}"]`) !== null

/** Runs in the page. */
function findByName(name: string) {
  const all = [...document.querySelectorAll<HTMLElement>('a, button, [role=textbox]')]
  return all
    .filter((element) => (element.ariaLabel ?? element.innerText).trim() === name)
    .find((element) => {
      element.scrollIntoView({ block: 'nearest' })
      const { x, y, width, height } = element.getBoundingClientRect()
      return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
    })
}

/** In the words of classic WebDriver. */
async function ask(method: string, url: string, body?: object) {
  const answer = await fetch(url, { method, body: JSON.stringify(body) })
  const { value } = await answer.json()
  if (!answer.ok) throw new Error(`${value.error}: ${value.message}`)
  return value
}
