import { spawn } from 'node:child_process'
import { writeFileSync } from 'node:fs'
import { mergeTests } from '@playwright/test'
import { findFreePort, isTaken } from '../../scripts/free-port.ts'
import { WANTED as SCREEN } from '../../scripts/virtual-screen.ts'
import { findWebKit, WANTED } from '../../scripts/webkit.ts'
import { expect, test as base, usedDevice } from '../fixtures.ts'
import { test as onScreen } from '../virtual-screen.ts'
import { SafariWindow } from './safari-window.ts'

export { expect }

/** Safari's engine, which the runner can't drive, in place of its own browsers. */
export const test = mergeTests(base, onScreen).extend<{ safari: SafariWindow }, { driver: string | null }>({
  /** Its address. */
  driver: [
    async ({ virtualScreen }, provide) => {
      const program = findWebKit()
      if (!program && process.env.CI) throw new Error(`The build server needs ${WANTED}.`)
      if (!program || !virtualScreen) return provide(null)
      const { DISPLAY } = virtualScreen
      const port = await findFreePort(9_800 + Number(DISPLAY.slice(1))) // no two screens have one number
      // What stands in for a graphics card crashes now and then.
      const env = { ...process.env, DISPLAY, WEBKIT_DISABLE_COMPOSITING_MODE: '1' }
      const driver = spawn(program, [`--port=${port}`], { env, stdio: 'ignore' })
      await expect.poll(() => isTaken(port)).toBe(true)
      await provide(`http://127.0.0.1:${port}`)
      driver.kill()
    },
    { scope: 'worker' },
  ],
  /** Somebody who works alone is signed in. */
  safari: async ({ driver, baseURL }, provide, info) => {
    test.skip(!driver, `Needs ${WANTED}, and ${SCREEN}.`)
    const window = await SafariWindow.open(`${driver}`, `${baseURL}`)
    await window.goTo('/site/terms')
    await window.run(usedDevice)
    await window.read(signIn)
    await provide(window)
    if (info.status !== info.expectedStatus)
      writeFileSync(info.outputPath('window.png'), await window.draw(), 'base64')
    await window.close()
  },
})

/** Runs in the page. */
async function signIn() {
  await fetch('/api/auth/dev-login', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ email: 'solo@demo.example', client_type: 'web' }),
  })
}
