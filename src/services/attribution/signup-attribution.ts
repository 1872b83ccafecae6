import { readFbclid, readGclid } from './click-ids'
import { campaignOf, readFirstTouch, readLastTouchContent } from './touches'

const currentSearch = () => new URLSearchParams(window.location.search)

/** The campaign that a new account is owed to. One in the current address wins over the remembered one. */
export function getAttribution(campaign = campaignOf(currentSearch())) {
  const { utm_source, utm_medium, utm_campaign } = { ...readFirstTouch(), ...campaign }
  return {
    utmSource: utm_source ?? null,
    utmMedium: utm_medium ?? null,
    utmCampaign: utm_campaign ?? null,
  }
}

/** What sign-up and sign-in tell the backend about how the clinician came here. */
export const getSignupAttribution = () => ({
  ...getAttribution(),
  gclid: readGclid(),
  fbclid: readFbclid(),
  utmContent: currentSearch().get('utm_content') || readLastTouchContent(),
})
