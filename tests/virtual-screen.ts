/*
 * Gives each worker one virtual screen and starts its browser there through `DISPLAY`. Without
 * such a screen the browser keeps the environment it has, but on a build server the run stops with
 * an error. The screen is closed after the worker's tests.
 */
import { test as base } from '@playwright/test'
import { openVirtualScreen, type VirtualScreen, WANTED } from '../scripts/virtual-screen.ts'

/** For browsers whose windows have to be real. */
export const test = base.extend<object, { virtualScreen: VirtualScreen | null }>({
  virtualScreen: [
    // oxlint-disable-next-line no-empty-pattern -- the runner reads the parameter's form
    async ({}, provide) => {
      const screen = await openVirtualScreen()
      if (!screen && process.env.CI) throw new Error(`The build server has to be ${WANTED}.`)
      await provide(screen)
      screen?.close()
    },
    { scope: 'worker' },
  ],
  launchOptions: [
    async ({ launchOptions, virtualScreen }, provide) =>
      provide({
        ...launchOptions,
        env: { ...process.env, ...(virtualScreen && { DISPLAY: virtualScreen.DISPLAY }) },
      }),
    { scope: 'worker' },
  ],
})
