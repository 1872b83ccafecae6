import { expect, test } from 'vitest'
import { parseBuildSettings } from './env-schema'

const required = {
  APP_NAME: 'Halvend',
  API_URL: '/api',
  HALVEND_GOOGLE_CLIENT_ID: 'client',
  SORVANTA_AUTHORIZE_URL: 'https://account.example/authorize',
  OIDC_REDIRECT_URI: 'https://app.example/',
  DOWNLOAD_URL_MAC: '/mac',
  DOWNLOAD_URL_WINDOWS: '/windows',
}

test('unset and empty settings take their defaults, switches become booleans', () => {
  const settings = { ...required, POSTHOG_MASK_INPUTS: '', REFERRALS_ENABLED: 'true', SENTRY_DSN: '' }
  expect(parseBuildSettings(settings)).toMatchObject({
    APP_ENV: 'local',
    POSTHOG_MASK_INPUTS: true,
    REFERRALS_ENABLED: true,
    CONNECTORS_ENABLED: false,
    NOTE_TEMPLATE_MAX_SECTIONS: 25,
    SENTRY_TRACE_PROPAGATION_TARGET_REGEX: '',
  })
  expect(parseBuildSettings(settings).SENTRY_DSN).toBeUndefined()
})

test.each([
  ['API_URL', ''],
  ['APP_ENV', 'prod'],
  ['SUPPORT_URL', 'support'],
  ['REFERRALS_ENABLED', 'yes'],
  ['NOTE_TEMPLATE_MAX_SECTIONS', '0'],
  ['NOTE_TEMPLATE_MAX_SECTIONS', '-1'],
  ['NOTE_TEMPLATE_MAX_SECTIONS', '2.5'],
  ['BROWSER_EXTENSION_ID', 'a'.repeat(31)],
  ['BROWSER_EXTENSION_ID', `${'a'.repeat(31)}q`],
])('%s="%s" stops the start and is named', (name, value) => {
  expect(() => parseBuildSettings({ ...required, [name]: value })).toThrow(name)
})
