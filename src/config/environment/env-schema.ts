import { z } from 'zod'

const text = z.string().optional()
const requiredText = z.string({ error: 'is required' })
const address = (byDefault: string) => z.url().default(byDefault)
const flag = (byDefault: boolean) =>
  z
    .enum(['true', 'false'])
    .default(byDefault ? 'true' : 'false')
    .transform((value) => value === 'true')
const wholeNumber = (byDefault: string) =>
  z
    .string()
    .regex(/^0*[1-9]\d*$/, 'must be a whole number above 0')
    .default(byDefault)
    .transform(Number)

const settings = z.object({
  APP_NAME: requiredText,
  APP_ENV: z.enum(['local', 'development', 'staging', 'production']).default('local'),
  API_URL: requiredText,

  SENTRY_DSN: text,
  SENTRY_TRACE_PROPAGATION_TARGET_REGEX: z.string().default(''),
  ENABLE_RENDER_SCAN: flag(false),

  POSTHOG_API_KEY: text,
  POSTHOG_HOST: text,
  POSTHOG_RECORD_CLINICAL: flag(false),
  POSTHOG_MASK_INPUTS: flag(true),
  POSTHOG_AUTOCAPTURE: flag(false),
  POSTHOG_CONSOLE_LOGS: flag(false),
  GA4_MEASUREMENT_ID: text,
  GA4_COLLECT_URL: address('https://www.google-analytics.com/g/collect'),
  ANALYTICS_VIRTUAL_HOST: z.url().optional(),
  GTM_CONTAINER_ID: text,

  INTERCOM_APP_ID: text,
  /** Without a value: the messenger's own script for `INTERCOM_APP_ID`. */
  SUPPORT_CHAT_SCRIPT_URL: z.url().optional(),
  SUPPORT_URL: address('https://halvend.com/support'),
  PRODUCT_SITE_URL: address('https://halvend.com'),

  ASSEMBLYAI_SPEECH_MODEL: z.string().default('universal-3-5-pro'),
  SPEECH_SERVICE_URL: address('wss://streaming.assemblyai.com/v3/ws'),

  HALVEND_GOOGLE_CLIENT_ID: requiredText,
  GOOGLE_SIGN_IN_SCRIPT_URL: address('https://accounts.google.com/gsi/client'),
  GOOGLE_PICKER_SCRIPT_URL: address('https://apis.google.com/js/api.js'),
  SORVANTA_AUTHORIZE_URL: requiredText,
  SORVANTA_APP_URL: address('https://app.sorvanta.com/'),
  SORVANTA_CAPTCHA_ENABLED: flag(false),
  SORVANTA_CAPTCHA_VISIBLE_SITE_KEY: text,
  SORVANTA_CAPTCHA_INVISIBLE_SITE_KEY: text,
  CAPTCHA_SCRIPT_URL: address('https://challenges.cloudflare.com/turnstile/v0/api.js?render=explicit'),

  REFERRALS_ENABLED: flag(false),
  CONNECTORS_ENABLED: flag(false),
  NOTE_ANNOTATIONS_ENABLED: flag(false),
  GOOGLE_CALENDAR_ENABLED: flag(false),
  WEB_PUSH_ENABLED: flag(false),
  VAPID_PUBLIC_KEY: text,
  BROWSER_EXTENSION_ENABLED: flag(false),
  BROWSER_EXTENSION_ID: z
    .string()
    .regex(/^[a-p]{32}$/, 'must be 32 letters from a to p')
    .default('iloioiepelncamgapcndpngimbaljogk'),
  /** Where the extension is installed from. */
  BROWSER_EXTENSION_STORE_URL: address('https://halvend.com/extension'),

  OIDC_REDIRECT_URI: requiredText,
  DOWNLOAD_URL_MAC: requiredText,
  DOWNLOAD_URL_WINDOWS: requiredText,
  NOTE_TEMPLATE_MAX_SECTIONS: wholeNumber('25'),

  // Deployments may set these; nothing here reads them.
  BOOK_A_CALL_URL: z.url().optional(),
  DESKTOP_WIDGET_ENABLED: flag(false),
  ENABLE_DEVTOOLS: text,
  SENTRY_ORGANIZATION: text,
  SENTRY_PROJECT: text,
})

export type Env = Readonly<z.output<typeof settings>>

export const SETTING_NAMES = Object.keys(settings.shape)

/** Settings given as empty text count as unset. Throws when one is missing or breaks its rule. */
export function parseBuildSettings(given: Record<string, string | undefined>): Env {
  const set = Object.fromEntries(Object.entries(given).filter(([, value]) => value !== ''))
  const parsed = settings.safeParse(set)
  if (parsed.success) return Object.freeze(parsed.data)
  const problems = parsed.error.issues.map((issue) => `${issue.path.join('.')}: ${issue.message}`)
  throw new Error(`The build settings are not valid.\n${problems.join('\n')}`)
}
