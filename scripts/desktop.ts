// The desktop application on this machine: the shell on a stand-in of its platform, beside what `npm start` runs.
import { spawn } from 'node:child_process'
import { resolve } from 'node:path'
import { createInterface } from 'node:readline'
import { setTimeout as wait } from 'node:timers/promises'
import { chromium, type BrowserContext } from 'playwright-core'
import { followDeepLinks } from '../local/desktop-runtime/deep-links.ts'
import { type Application, launchApplication } from '../local/desktop-runtime/launch.ts'
import { findOrInstallChromium } from './chromium.ts'
import { stageApplication } from './desktop/stage.ts'

const PAGES = 'http://localhost:5173'
const FOLDER = resolve('.cache/desktop')

if (process.platform === 'linux' && !process.env.DISPLAY && !process.env.WAYLAND_DISPLAY) {
  console.error('The desktop application needs a screen, and there is none here.')
  process.exit(1)
}

const isRunning = await isAnswering()
const product = isRunning ? undefined : spawn('tsx', ['scripts/start.ts'], { stdio: 'inherit' })
await stageApplication(resolve(FOLDER, 'application'))
while (!(await isAnswering())) await wait(200)

// Ctrl+C reaches the application, too. It ends first.
process.on('SIGINT', () => {})
console.log(`
What happens around the application is typed here: tray.read, tray.choose Quit Completely, calls.begin Zoom.
local/desktop-runtime/README.md lists it all.`)

let personsBrowser: Promise<BrowserContext> | undefined
let isWanted = true
while (isWanted) {
  const application = await launchApplication({
    folder: resolve(FOLDER, 'application'),
    home: resolve(FOLDER, 'home'),
    // On Linux the application has no tray item and hears no calls, so it finds another system there.
    platform: process.platform === 'linux' ? 'darwin' : process.platform,
    isHeadless: false,
    settings: { DESKTOP_START_URL: PAGES, WEB_LOGIN_URL: `${PAGES}/login` },
  })
  isWanted = false
  application.facts.on('relaunch', () => (isWanted = true))
  application.facts.on('address-opened', (address: string) => void openForPerson(address, application))
  const terminal = createInterface({ input: process.stdin }).on('line', (line) => void act(line, application))
  await application.ended
  terminal.close()
}
await (await personsBrowser)?.close()
product?.kill()

/** Stands for what no browser window has: the tray item, calls, keys pressed in other applications. */
async function act(line: string, application: Application): Promise<void> {
  const [name = '', ...words] = line.trim().split(' ')
  const value = words.join(' ')
  const answer = application.call(name, ...(value ? [value] : []))
  console.log(await answer.catch((problem: Error) => problem.message))
}

/** The application's links open in a browser of their own, whose links lead back to it. */
async function openForPerson(address: string, application: Application): Promise<void> {
  personsBrowser ??= chromium.launchPersistentContext(resolve(FOLDER, 'browser'), {
    executablePath: findOrInstallChromium(),
    headless: false,
    viewport: null,
  })
  const page = await (await personsBrowser).newPage()
  await followDeepLinks(page, (link) => void application.call('app.openUrl', link))
  await page.goto(address)
}

function isAnswering(): Promise<boolean> {
  return fetch(PAGES).then(
    () => true,
    () => false,
  )
}
