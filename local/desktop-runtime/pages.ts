import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import type { BrowserContext, Frame, Page } from 'playwright-core'
import { findOrInstallChromium, findPageBrowser, QUIET_BROWSER } from '../../scripts/chromium.ts'
import { addControls } from './controls.ts'
import { readOptions } from './options.ts'

type Call = (sender: Frame, kind: string, channel: string, values: unknown[]) => unknown

// Every window is a page of one browser, so that all share one storage.
let browser: Promise<BrowserContext> | undefined
let lastPage: Promise<unknown> = Promise.resolve()
/** Who hears what a page says to the shell. */
const listeners = new WeakMap<Page, Call>()

export const hearPage = (page: Page, onCall: Call) => listeners.set(page, onCall)

export async function openBrowser(): Promise<void> {
  browser = launch()
  await browser
}

async function launch(): Promise<BrowserContext> {
  const { home, isHeadless, initScript, browserArguments = [], hasSharedProcess } = readOptions()
  // So it loads in half of the time that an import takes.
  const { chromium }: typeof import('playwright-core') = createRequire(import.meta.url)('playwright-core')
  const context = await chromium.launchPersistentContext(join(home, 'browser'), {
    executablePath: (isHeadless && findPageBrowser()) || findOrInstallChromium(),
    headless: isHeadless,
    viewport: null,
    reducedMotion: null, // as the system has it
    acceptDownloads: true,
    // The application decides itself what ends it.
    handleSIGHUP: false,
    handleSIGINT: false,
    handleSIGTERM: false,
    args: [
      '--remote-debugging-port=0',
      // The platform lets pages from the disk load their own modules.
      '--allow-file-access-from-files',
      '--autoplay-policy=no-user-gesture-required',
      ...QUIET_BROWSER,
      '--hide-crash-restore-bubble',
      ...(hasSharedProcess ? ['--renderer-process-limit=1'] : []),
      ...browserArguments,
    ],
  })
  // Like the platform's own windows: a page loads for as long as it takes.
  context.setDefaultTimeout(0)
  await context.exposeBinding('toDesktopShell', ({ page, frame }, ...call: [string, string, unknown[]]) =>
    listeners.get(page)?.(frame, ...call),
  )
  if (initScript) await context.addInitScript(initScript)
  return context
}

export async function anyPage(): Promise<Page | undefined> {
  return (await browser)?.pages()[0]
}

/** One after the other, because a new page says nothing about who asked for it. */
export function openPage(): Promise<Page> {
  const page = lastPage.then(async () => {
    const context = await browser
    // The browser opens one page itself.
    const [first] = context?.pages() ?? []
    if (first && !listeners.has(first)) return first
    const client = await context?.browser()?.newBrowserCDPSession()
    if (!context || !client) throw new Error('A window can be opened only when the application is ready.')
    const opened = context.waitForEvent('page')
    await client.send('Target.createTarget', { url: 'about:blank', newWindow: true })
    await client.detach()
    return opened
  })
  lastPage = page.catch(() => undefined)
  return page
}

/** Where a journey reaches the pages through a connection of its own. */
const addressOfBrowser = (): string => {
  const [port] = readFileSync(join(readOptions().home, 'browser/DevToolsActivePort'), 'utf8').split('\n')
  return `http://127.0.0.1:${port}`
}

addControls('browser', { address: addressOfBrowser })

/** An orderly end writes down what the pages stored. */
export async function closeBrowser(): Promise<void> {
  await (await browser)?.close()
}
