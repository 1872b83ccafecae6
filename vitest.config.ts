import { fileURLToPath } from 'node:url'
import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { bundledTests } from './scripts/bundled-tests.ts'
import { findPageBrowser, QUIET_BROWSER } from './scripts/chromium.ts'
import viteConfig from './vite.config.ts'

const chromium = findPageBrowser() ?? '/usr/bin/chromium'

const EVERY_SETUP = [
  // What a test loads of the signed-in screens finds its texts, as in the product.
  'src/i18n/signed-in-texts.ts',
  'src/testing/patient-waits.ts',
]
const COMPONENTS_SETUP = 'src/testing/clean-storage.ts'

/** Rules run in Node (`*.test.ts`), components in a real browser (`*.test.tsx`). */
export default mergeConfig(
  viteConfig,
  defineConfig({
    // The shell's modules can be loaded without their platform.
    resolve: {
      alias: { electron: fileURLToPath(new URL('local/desktop-runtime/electron.ts', import.meta.url)) },
    },
    test: {
      // A busy machine holds tests up; one that never ends is still found.
      testTimeout: 120_000,
      hookTimeout: 120_000,
      expect: { poll: { timeout: 60_000 } },
      // Read here alone, also for the project with the browser: the first page waits until its packages are bundled.
      browser: { connectTimeout: 600_000 },
      silent: 'passed-only',
      // Half of a run's work is to translate modules that have not changed since the last one.
      experimental: { fsModuleCache: true },
      projects: [
        {
          extends: true,
          test: {
            name: 'rules',
            include: ['{src,local,scripts,desktop,extension}/**/*.test.ts'],
            // Files share a few processes, for each process has to read all modules and packages once.
            isolate: false,
            maxWorkers: '50%',
            setupFiles: ['src/testing/own-world.ts', ...EVERY_SETUP],
            // What tests make is soon let go of: with more room it is looked through less often.
            execArgv: ['--max-semi-space-size=64'],
          },
        },
        {
          extends: true,
          ...(process.argv.includes('run')
            ? { plugins: [bundledTests([...EVERY_SETUP, COMPONENTS_SETUP])] }
            : // A package found only while tests run would be bundled then, and the page reloaded under them.
              { optimizeDeps: { entries: ['{src,extension/src}/**/*.{ts,tsx}'] } }),
          test: {
            name: 'components',
            // After the rules: pages and rules would take the processor from each other.
            sequence: { groupOrder: 1 },
            include: ['{src,extension}/**/*.test.tsx'],
            globalSetup: 'local/beside-components.ts',
            setupFiles: [...EVERY_SETUP, COMPONENTS_SETUP],
            // More pages at a time take the processor from each other, and their tests time out.
            maxWorkers: 2,
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              provider: playwright({ launchOptions: { executablePath: chromium, args: QUIET_BROWSER } }),
              instances: [{ browser: 'chromium' }],
            },
          },
        },
      ],
    },
  }),
)
