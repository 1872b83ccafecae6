import { z } from 'zod'
import { isApiClientError, statusOf } from '@/config/backend/api'
import { apiErrorCode } from '@/config/backend/api-error-code'
import type { TextKey } from '@/i18n'

// Why a sign-in or sign-up failed: as a text for the visitor, and as a word for the usage events.

const CAPTCHA_TOKEN_REFUSED = 'Invalid_turnstile_token_exception'

const SORVANTA_LOGIN_ERRORS = new Map<string | null, TextKey>([
  ['account_deleted', 'login.accountDeleted'],
  ['email_linked_to_partner', 'login.sorvantaEmailLinkedToPartner'],
])

const QUILLMERE_LOGIN_ERRORS = new Map<string | null, TextKey>([
  ['account_deleted', 'login.accountDeleted'],
  ['email_linked_to_other_clinic', 'login.quillmere.emailLinkedToOtherClinic'],
  ['quillmere_link_email_mismatch', 'login.quillmere.linkEmailMismatch'],
  ['quillmere_link_expired', 'login.quillmere.linkExpired'],
  ['quillmere_login_unavailable', 'login.quillmere.unavailable'],
])

export const sorvantaLoginErrorKey = (error: unknown): TextKey =>
  SORVANTA_LOGIN_ERRORS.get(apiErrorCode(error)) ?? 'login.sorvantaError'

export const quillmereLoginErrorKey = (error: unknown): TextKey =>
  QUILLMERE_LOGIN_ERRORS.get(apiErrorCode(error)) ?? 'login.quillmere.error'

export const loginErrorKey = (error: unknown): TextKey =>
  statusOf(error) === 401 ? 'login.invalidCredentials' : 'login.error'

/** A connection that breaks, a server in trouble and too many tries say nothing about the code. */
export function oneTimePasswordErrorKey(error: unknown): TextKey {
  const status = statusOf(error) ?? 500
  return status < 500 && status !== 429 ? 'login.twoFactorError' : 'login.error'
}

/** The password has to be given again. */
export const isLoginExpiredError = (error: unknown) => statusOf(error) === 401

/** The partner's account may be tied to an existing one, once its owner has signed in. */
export const isSignInToLinkError = (error: unknown) => apiErrorCode(error) === 'sign_in_to_link'

export const isCaptchaTokenError = (error: unknown) => apiErrorCode(error) === CAPTCHA_TOKEN_REFUSED

const FAILURE_KIND_BY_STATUS = new Map<number | undefined, string>([
  [401, 'invalid_credentials'],
  [422, 'validation_failed'],
  [429, 'rate_limited'],
])

export function loginFailureKind(error: unknown): string {
  if (apiErrorCode(error) === 'account_deleted') return 'account_deleted'
  if (!isApiClientError(error)) return 'server_error'
  if (!error.response) return 'network_error'
  if (isCaptchaTokenError(error) || namesCaptcha(error.response.data)) return 'captcha_failed'
  return FAILURE_KIND_BY_STATUS.get(error.response.status) ?? 'server_error'
}

const fieldsSchema = z.object({ error: z.object({ fields: z.record(z.string(), z.unknown()) }) })

const namesCaptcha = (answer: unknown) =>
  Object.keys(fieldsSchema.safeParse(answer).data?.error.fields ?? {}).some((field) => /captcha/i.test(field))
