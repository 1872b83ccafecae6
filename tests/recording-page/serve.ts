import type { Page } from '@playwright/test'
import { execFileSync } from 'node:child_process'
import { giveCode } from '../../local/core/people/one-time-codes.ts'
import { startServices } from '../../local/services.ts'

/** The page's script is fetched by another one, so it may come after the page counts as loaded. */
export const recordingPageIsReady = (page: Page) => page.waitForFunction(() => 'recordingPage' in globalThis)

const TOKEN_LIFETIME_MS = 600_000

/** Builds the page and serves it beside local services of its own, with a visit to transcribe. */
export async function serveRecordingPage() {
  const config = 'tests/recording-page/vite.config.ts'
  const build = ['build', '--mode', 'preview', '--config', config, '--logLevel', 'warn']
  execFileSync(process.execPath, ['node_modules/vite/bin/vite.js', ...build])
  const { world, close } = await startServices({ web: '.cache/recording-page' })
  const [visit] = world.collection('visits').all()
  return {
    address: world.origin,
    close,
    world,
    giveToken: () => giveCode(world, 'speech', `visit/${visit?.id}`, TOKEN_LIFETIME_MS),
  }
}
