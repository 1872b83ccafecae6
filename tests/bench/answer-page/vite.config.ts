import { fileURLToPath } from 'node:url'
import { defineConfig, mergeConfig } from 'vite'
import productConfig from '../../../vite.config.ts'

/** A page with an answer that is being written and nothing else, built like the product. */
export default mergeConfig(
  productConfig,
  defineConfig({
    root: fileURLToPath(new URL('.', import.meta.url)),
    build: { outDir: '../../../.cache/answer-page', emptyOutDir: true },
  }),
)
