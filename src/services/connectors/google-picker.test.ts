import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { markSignedIn, performLogout } from '@/services/auth'
import { showGooglePicker } from './google-picker'

const TOKEN = { accessToken: 'key', developerKey: 'developer', appId: 'app' }

let shown: string[]
/** Answers the next download of the chooser. */
let downloads: ('onerror' | 'ontimeout' | 'callback')[]

beforeEach(() => {
  shown = []
  class Chooser {
    addView = () => this
    setOAuthToken = () => this
    setDeveloperKey = () => this
    setAppId = () => this
    enableFeature = () => this
    setCallback = () => this
    build = () => ({
      setVisible: (isVisible: boolean) => shown.push(isVisible ? 'open' : 'closed'),
      dispose: () => shown.push('gone'),
    })
  }
  vi.stubGlobal('window', {
    gapi: {
      load: (_: string, request: Record<(typeof downloads)[number], () => void>) =>
        request[downloads.shift() ?? 'callback'](),
    },
    google: {
      picker: { DocsView: Chooser, PickerBuilder: Chooser, Feature: { MULTISELECT_ENABLED: 'many' } },
    },
  })
  markSignedIn()
})
afterEach(() => vi.unstubAllGlobals())

test("the chooser is downloaded anew after a failure, and closes with its person's session", async () => {
  downloads = ['onerror', 'ontimeout']
  await expect(showGooglePicker(TOKEN)).rejects.toThrow('google_picker_script_failed')
  await expect(showGooglePicker(TOKEN)).rejects.toThrow('google_picker_script_failed')
  const picked = showGooglePicker(TOKEN)
  await vi.waitFor(() => expect(shown).toEqual(['open']))

  await performLogout({ isExpectedBack: false })
  expect(await picked).toBeNull()
  expect(shown).toEqual(['open', 'closed', 'gone'])
})
