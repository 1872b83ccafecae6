// The desktop application on this machine: the shell on a stand-in of its platform, with local services of its own.
import { resolve } from 'node:path'
import { createInterface } from 'node:readline'
import { chromium, type BrowserContext } from 'playwright-core'
import { signInList } from '../local/accounts.ts'
import { followDeepLinks } from '../local/desktop-runtime/deep-links.ts'
import { type Application, launchApplication } from '../local/desktop-runtime/launch.ts'
import { hearOwnWords } from '../local/hear-own-words.ts'
import { startServices } from '../local/services.ts'
import { findOrInstallChromium } from './chromium.ts'
import { buildPages, PAGES } from './kept-builds.ts'
import { stageApplication } from './desktop/stage.ts'

const FOLDER = resolve('.cache/desktop')

if (process.platform === 'linux' && !process.env.DISPLAY && !process.env.WAYLAND_DISPLAY) {
  console.error('The desktop application needs a screen, and there is none here.')
  process.exit(1)
}

if (!(await buildPages())) process.exit(1)
await stageApplication(resolve(FOLDER, 'application'))
const services = await startServices({ web: PAGES })
const { origin } = services.world

// Ctrl+C reaches the application, too. It ends first.
process.on('SIGINT', () => {})
console.log(`
Who can sign in:
${signInList(services.world)}

${await hearOwnWords(services.world)}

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
    settings: {
      DESKTOP_START_URL: origin,
      WEB_LOGIN_URL: `${origin}/login`,
      UPDATE_SITE_URL: origin,
    },
  })
  isWanted = false
  application.facts.on('relaunch', () => (isWanted = true))
  application.facts.on('address-opened', (address: string) => void openForPerson(address, application))
  const terminal = createInterface({ input: process.stdin }).on('line', (line) => void act(line, application))
  await application.ended
  terminal.close()
}
await (await personsBrowser)?.close()
await services.close()
process.exit()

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
