import { chromium, type Page } from '@playwright/test'
import { execFileSync } from 'node:child_process'
import { mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { startServices } from '../../../local/services.ts'
import { makeVoice } from '../../../local/outside/voice.ts'
import { findOrInstallChromium } from '../../../scripts/chromium.ts'

const folder = mkdtempSync(join(tmpdir(), 'halvend-bench-'))
const voice = join(folder, 'voice.wav')
writeFileSync(voice, makeVoice(60))

type Services = Awaited<ReturnType<typeof startServices>>

/** The built product beside local services of its own; `BENCH_PAGES` names pages that were built already. */
export const serveProduct = (): Promise<Services> =>
  startServices({ web: process.env['BENCH_PAGES'] ?? buildPages() })

function buildPages() {
  const outDir = join(folder, 'pages')
  execFileSync('node_modules/.bin/vite', ['build', '--mode', 'preview', '--outDir', outDir], {
    stdio: 'ignore',
  })
  return outDir
}

/** What a browser needs whose microphone hears somebody talk. */
export const BROWSER_THAT_HEARS = [
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream',
  `--use-file-for-fake-audio-capture=${voice}`,
]

/** In a browser of its own, so that no page pays for another. */
export async function openPage(address: string, name = 'owner') {
  const browser = await chromium.launch({
    executablePath: findOrInstallChromium(),
    args: BROWSER_THAT_HEARS,
  })
  const page = await browser.newPage()
  await enter(page, address, name)
  return page
}

export async function enter(page: Page, address: string, name = 'owner') {
  await page.request.post(new URL('/api/auth/dev-login', address).href, {
    data: { email: `${name}@demo.example`, client_type: 'web' },
  })
  await page.goto(address)
}

/** Goes on with a session that is open already. Only the microphone is heard. */
export async function resumeSession({ world }: Services, visitId: number, page: Page) {
  const visit = world.collection('visits').get(visitId)
  Object.assign(visit ?? {}, { status: 'in_progress', visit_type: 'in_person' })
  await enter(page, `${world.origin}/visits/${visitId}/session`)
  await page.getByRole('button', { name: 'Resume', exact: true }).click()
  await page.getByText('Recording…').waitFor()
}

export async function closeBrowser(page: Page) {
  await page.context().browser()?.close()
}
