/*
 * Builds the answer page, serves it and measures how long the page's thread works per frame while
 * the answer arrives, once as drawn by the product and once as plain text. The two runs follow
 * each other in browsers of their own, so they neither compete nor share a cache. Only the drawn
 * answer is held to the limit; the plain one is printed for comparison.
 */
import { chromium } from '@playwright/test'
import { execFileSync } from 'node:child_process'
import { findOrInstallChromium } from '../../scripts/chromium.ts'
import { frameWorkWhile } from './support/frame-work.ts'
import { servePages } from './support/serve-pages.ts'

// An answer of 60,000 characters with ten charts arrives at 200 words a second, beside the same text shown plain.

const LONGEST_FRAME_MS = 50
/**
 * Charts and text take about a minute to arrive, more than Playwright's usual 30 seconds of
 * waiting.
 */
const LONGEST_ANSWER_MS = 300_000

const config = 'tests/bench/answer-page/vite.config.ts'
const build = ['build', '--mode', 'preview', '--config', config, '--logLevel', 'error']
// Blocks until the build is done and throws if it fails, so no older output gets served.
execFileSync(process.execPath, ['node_modules/vite/bin/vite.js', ...build])
const { address, close } = await servePages('.cache/answer-page')

async function measure(search: string) {
  const browser = await chromium.launch({ executablePath: findOrInstallChromium() })
  const page = await browser.newPage()
  await page.goto(`${address}/${search}`)
  await page.locator('main').waitFor()
  const { frames } = await frameWorkWhile(page, () =>
    page.locator('main[data-done]').waitFor({ timeout: LONGEST_ANSWER_MS }),
  )
  await browser.close()
  const work = frames.map(({ ms }) => ms)
  return { longest: Math.max(...work), mean: work.reduce((sum, ms) => sum + ms, 0) / work.length }
}

const answer = await measure('')
const plain = await measure('?plain')
await close()

const describe = ({ mean, longest }: typeof answer) =>
  `${mean.toFixed(1)} ms a frame on average, at most ${longest.toFixed(0)} ms`
console.log('An answer of 60,000 characters with ten charts arrives at 200 words a second')
console.log(`  as it is drawn  ${describe(answer)}`)
console.log(`  as plain text   ${describe(plain)}`)
// Written as a negation, the check also fails when the longest frame is NaN.
if (!(answer.longest <= LONGEST_FRAME_MS)) throw new Error('An answer that arrives holds up the page')
