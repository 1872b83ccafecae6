import { existsSync, mkdirSync, writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { defineConfig } from '@playwright/test'
import { makeVoice } from './local/outside/voice.ts'
import { findOrInstallChromium, findPageBrowser, QUIET_BROWSER } from './scripts/chromium.ts'
import { findFirefox } from './scripts/firefox.ts'

/** What the browser's microphone hears, again and again. */
const VOICE = resolve('.cache/voice-in-room.wav')
const VISIT = resolve('tests/spoken-visit.wav')
if (!existsSync(VOICE)) {
  mkdirSync('.cache', { recursive: true })
  writeFileSync(VOICE, makeVoice(60))
}

// The demo practice lies around the present moment. Wherever and whenever the journeys run, it is ten in the
// morning: no day ends under them. TZ given from outside tries another hour.
process.env.TZ ??= zoneWhereItIsTen()

function zoneWhereItIsTen(): string {
  const hoursBehind = ((new Date().getUTCHours() + 25) % 24) - 11
  return `Etc/GMT${hoursBehind < 0 ? '' : '+'}${hoursBehind}`
}

const EXTENSION = 'extension/*.spec.ts'
const FIREFOX = 'firefox/*.spec.ts'
const WEBKIT = 'webkit/*.spec.ts'
/** These, too, need what a browser has around its pages: notifications, questions, tabs to share. */
const IN_WHOLE_BROWSER =
  /(?:\/desktop\/.*|blocked-microphone|push|telehealth|telehealth-questions)\.spec\.ts$/
/** A whole visit is heard, and understood. */
const OWN_WORDS = 'own-words.spec.ts'
const wholeBrowser = findOrInstallChromium()
const pageBrowser = findPageBrowser() ?? wholeBrowser

const launch = (executablePath: string, heard = VOICE) => ({
  launchOptions: {
    executablePath,
    args: [
      // Whoever is asked for a tab shares one.
      '--use-fake-ui-for-media-stream=display-media-type=browser',
      '--use-fake-device-for-media-stream',
      `--use-file-for-fake-audio-capture=${heard}`,
      ...QUIET_BROWSER,
      '--force-prefers-reduced-motion',
    ],
  },
})

/** Nobody is asked for the microphone, or for what was copied. */
const FIREFOX_SETTINGS = {
  'media.navigator.streams.fake': true,
  'media.navigator.permission.disabled': true,
  'dom.events.testing.asyncClipboard': true,
}

/** Journeys through the built product; each worker has local services of its own (tests/fixtures.ts). */
export default defineConfig({
  testDir: 'tests',
  testMatch: '*.spec.ts',
  outputDir: '.cache/journeys',
  fullyParallel: true,
  workers: '75%', // journeys mostly wait
  // A busy machine holds journeys up; what never comes is still found.
  timeout: 600_000,
  expect: { timeout: 120_000 },
  // To draw what moves is an eighth of the work.
  use: { contextOptions: { reducedMotion: 'reduce' } },
  // The longest come first.
  projects: [
    { name: 'own words', testMatch: OWN_WORDS, use: launch(pageBrowser, VISIT) },
    {
      name: 'firefox',
      testMatch: FIREFOX,
      use: {
        browserName: 'firefox',
        channel: 'moz-firefox',
        launchOptions: {
          executablePath: resolve('tests/firefox/browser.js'),
          env: { ...process.env, FIREFOX_PATH: findFirefox() },
          firefoxUserPrefs: FIREFOX_SETTINGS,
        },
      },
    },
    { name: 'webkit', testMatch: WEBKIT },
    // The first journey in a browser costs three times what the others do.
    { name: 'extension', testMatch: EXTENSION, workers: 3, use: launch(wholeBrowser) },
    { name: 'browser', testMatch: IN_WHOLE_BROWSER, use: launch(wholeBrowser) },
    {
      name: 'pages',
      testIgnore: [OWN_WORDS, FIREFOX, WEBKIT, EXTENSION, IN_WHOLE_BROWSER],
      use: launch(pageBrowser),
    },
  ],
})
