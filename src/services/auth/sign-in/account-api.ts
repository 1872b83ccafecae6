import { z } from 'zod'
import { sorvantaApiClient } from '@/config/backend/api'
import { readRecord } from '@/config/backend/answers'
import { getSignupAttribution } from '@/services/attribution'

/**
 * The account service of the sibling product, where every account lives. It checks who somebody is and gives a
 * short-lived access token. That token is never stored: it only buys the login code that opens the session.
 */

const loginResultSchema = z.object({
  accessToken: z.string().min(1),
  isTwoFactorAuthenticationEnabled: z.boolean().default(false),
})

const registerResultSchema = z.object({ accessToken: z.string().optional(), verified: z.boolean() })

const loginCodeSchema = z.object({ code: z.string().min(1) })

export interface Registration {
  fullName: string
  email: string
  password: string
  company: string
  referral: string
  captchaToken?: string
  captchaType?: 'invisible' | 'visible'
}

/** The account itself is put to use later, by the product that opens the first session. */
const deferActivation = true

const bearer = (accessToken: string) => ({ headers: { Authorization: `Bearer ${accessToken}` } })

function campaign() {
  const { utmSource, utmMedium, utmCampaign, gclid, fbclid } = getSignupAttribution()
  return { utmSource, utmMedium, utmCampaign, gclid, fbclid }
}

export const login = (credentials: { email: string; password: string }) =>
  readRecord(loginResultSchema, sorvantaApiClient.post('/auth/login', { ...credentials, deferActivation }))

export const googleLogin = (googleToken: string) =>
  readRecord(
    loginResultSchema,
    sorvantaApiClient.post('/auth/google', { googleToken, ...campaign(), deferActivation }),
  )

export async function twoFactorChallenge(answer: { accessToken: string; oneTimePassword: string }) {
  const body = { one_time_password: answer.oneTimePassword }
  await sorvantaApiClient.post('/auth/two-factor-authentication/challenge', body, bearer(answer.accessToken))
}

export async function mintLoginCode(accessToken: string): Promise<string> {
  const answer = sorvantaApiClient.post('/oauth/login-code', {}, bearer(accessToken))
  return (await readRecord(loginCodeSchema, answer)).code
}

/** Takes a whole form's values, of which the account service gets only its own. */
export const register = (form: Registration) =>
  readRecord(
    registerResultSchema,
    sorvantaApiClient.post('/auth/register', {
      fullName: form.fullName,
      email: form.email,
      password: form.password,
      password_confirmation: form.password,
      company: form.company,
      referral: form.referral,
      captchaToken: form.captchaToken,
      captchaType: form.captchaType,
      termsAndConditionsAccepted: true,
      ...campaign(),
      deferActivation,
    }),
  )

export async function forgotPassword(email: string): Promise<void> {
  await sorvantaApiClient.post('/password/forgot', { email })
}

export async function resetPassword(reset: {
  email: string
  password: string
  token: string
}): Promise<void> {
  const { email, password, token } = reset
  await sorvantaApiClient.post('/password/reset', {
    email,
    password,
    password_confirmation: password,
    token,
  })
}
