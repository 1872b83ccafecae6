/**
 * The proof that a person signs up. An invisible widget tries first; only if it fails does a visible one take
 * over, for the rest of the page, and perhaps asks for a tick. Every renewal replaces the widget by a new one.
 */

export const SECURITY_CHECK_STATUS = {
  /** A widget works on a token. */
  VERIFYING: 'verifying',
  VERIFIED: 'verified',
  /** The visible widget waits for a tick. */
  NEEDS_ACTION: 'needsAction',
  FAILED: 'failed',
  /** No site key, or the service's script cannot be loaded. */
  UNAVAILABLE: 'unavailable',
  /** The browser cannot run the check. */
  UNSUPPORTED: 'unsupported',
} as const
export type SecurityCheckStatus = (typeof SECURITY_CHECK_STATUS)[keyof typeof SECURITY_CHECK_STATUS]

export type CaptchaType = 'invisible' | 'visible'

export type SiteKeys = Partial<Record<CaptchaType, string>>

export interface Verification {
  captchaToken: string
  captchaType: CaptchaType
}

export interface SecurityCheck {
  status: SecurityCheckStatus
  verification?: Verification
  /** A token has expired since the last renewal. */
  hasExpired: boolean
  isVisibleCheckShown: boolean
  /** Names the current widget. */
  widgetKey: number
}

export type SecurityCheckEvent =
  | { type: 'tokenGiven'; token: string; by: CaptchaType }
  | { type: 'tokenExpired' }
  | { type: 'actionNeeded' }
  | { type: 'widgetFailed'; by: CaptchaType; isLoadFailure: boolean }
  | { type: 'browserRefused' }
  | { type: 'waitedTooLong'; widgetKey: number }
  | { type: 'renewed' }

const { VERIFYING, VERIFIED, NEEDS_ACTION, FAILED, UNAVAILABLE, UNSUPPORTED } = SECURITY_CHECK_STATUS

export const startSecurityCheck = (siteKeys: SiteKeys): SecurityCheck => ({
  status: siteKeys.invisible || siteKeys.visible ? VERIFYING : UNAVAILABLE,
  hasExpired: false,
  isVisibleCheckShown: !siteKeys.invisible,
  widgetKey: 0,
})

export const nextSecurityCheck =
  (siteKeys: SiteKeys) =>
  (check: SecurityCheck, event: SecurityCheckEvent): SecurityCheck => {
    switch (event.type) {
      case 'tokenGiven':
        return {
          ...check,
          status: VERIFIED,
          verification: { captchaToken: event.token, captchaType: event.by },
        }
      case 'tokenExpired':
        return { ...check, status: VERIFYING, verification: undefined, hasExpired: true }
      case 'actionNeeded':
        return { ...check, status: NEEDS_ACTION }
      case 'browserRefused':
        return { ...check, status: UNSUPPORTED }
      case 'waitedTooLong':
        return event.widgetKey === check.widgetKey ? { ...check, status: FAILED } : check
      case 'renewed':
        return { ...withNewWidget(check), status: VERIFYING, verification: undefined, hasExpired: false }
      case 'widgetFailed':
    }
    if (event.isLoadFailure) return { ...check, status: UNAVAILABLE }
    if (event.by === 'visible' || !siteKeys.visible) return { ...check, status: FAILED }
    return { ...withNewWidget(check), isVisibleCheckShown: true }
  }

const withNewWidget = (check: SecurityCheck) => ({ ...check, widgetKey: check.widgetKey + 1 })

/** Whether a submit would wait in vain for the widget that stands there. */
export const isStale = ({ hasExpired, status }: SecurityCheck) => hasExpired || status === FAILED
