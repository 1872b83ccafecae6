import { expect } from '@playwright/test'

/** A hand holds a button for a tenth of a second. */
const PRESS = [
  { type: 'pointerDown', button: 0 },
  { type: 'pause', duration: 80 },
  { type: 'pointerUp', button: 0 },
]

const persist = (act: () => Promise<void>) => expect(act).toPass({ timeout: 120_000 })

/** Runs in the page, and knows nothing but what it is given. */
type InPage<Given extends unknown[], Result> = (...given: Given) => Result
type Find<Given extends unknown[]> = InPage<Given, Element | null | undefined>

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
  /** A PNG file in base64. There is none of a page in which nothing moves. */
  async draw(): Promise<string> {
    await this.read(
      () => void document.body.animate({ opacity: [1, 0.99] }, { duration: 100, iterations: 1e9 }),
    )
    return ask('GET', `${this.session}/screenshot`)
  }

  read<Given extends unknown[], Result>(inPage: InPage<Given, Result>, ...given: Given): Promise<Result> {
    return this.run(`return (${inPage.toString()})(...arguments)`, given)
  }

  /** Waits for a text, or a button of this name. */
  see = (text: string) => expect.poll(() => this.read(isThere, text), text).toBe(true)

  /** The button, link or field of this name. Whoever misses it, for the page has moved, presses again. */
  press = (name: string) =>
    persist(async () => {
      await this.moveTo(findByName, [name], PRESS)
      expect(await this.read(() => document.documentElement.dataset.missed)).toBeFalsy()
    })

  hover = (name: string) => persist(() => this.moveTo(findByName, [name]))

  /** The middle of what is found, whatever lies there. */
  pressOn = <Given extends unknown[]>(find: Find<Given>, ...given: Given) =>
    persist(() => this.moveTo(find, given, PRESS))

  private async moveTo<Given extends unknown[]>(find: Find<Given>, given: Given, then: object[] = []) {
    const origin = await this.read(find, ...given)
    expect(origin, `${find.name} ${given.join(' ')}`).toBeTruthy()
    await this.act('pointer', [{ type: 'pointerMove', origin, x: 0, y: 0 }, ...then])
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

/** Runs in the page: what has this name and nothing over it. Until it is pressed, the page says so. */
function findByName(name: string) {
  const all = [...document.querySelectorAll<HTMLElement>('a, button, [role=textbox], [role=menuitem]')]
  const found = all
    .filter((element) => (element.ariaLabel ?? element.innerText).trim() === name)
    .find((element) => {
      element.scrollIntoView({ block: 'nearest' })
      const { x, y, width, height } = element.getBoundingClientRect()
      return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
    })
  const { dataset } = document.documentElement
  dataset.missed = name
  found?.addEventListener('pointerdown', () => delete dataset.missed, { once: true })
  return found
}

/** In the words of classic WebDriver. */
async function ask(method: string, url: string, body?: object) {
  const answer = await fetch(url, { method, body: JSON.stringify(body) })
  const { value } = await answer.json()
  if (!answer.ok) throw new Error(`${value.error}: ${value.message}`)
  return value
}
