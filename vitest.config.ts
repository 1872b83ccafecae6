import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import viteConfig from './vite.config.ts'

const chromium = process.env.CHROMIUM_PATH ?? '/usr/bin/chromium'

/** Rules run in Node (`*.test.ts`), components in a real browser (`*.test.tsx`). */
export default mergeConfig(
  viteConfig,
  defineConfig({
    test: {
      // What a test loads of the signed-in screens finds its texts, as in the product.
      setupFiles: 'src/i18n/signed-in-texts.ts',
      projects: [
        {
          extends: true,
          test: {
            name: 'rules',
            include: ['{src,local,scripts,desktop,extension}/**/*.test.ts'],
            environment: 'node',
          },
        },
        {
          extends: true,
          // A package found only while tests run would be bundled then, and the page reloaded under them.
          optimizeDeps: { entries: ['src/**/*.{ts,tsx}'] },
          test: {
            name: 'components',
            include: ['src/**/*.test.tsx'],
            globalSetup: 'local/beside-components.ts',
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              provider: playwright({ launchOptions: { executablePath: chromium } }),
              instances: [{ browser: 'chromium' }],
            },
          },
        },
      ],
    },
  }),
)
