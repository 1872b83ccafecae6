export const POPUP_URL = 'popup.html'

/** Tells the popup that the worker opened it, not a click. */
export const POPUP_OPENED_PARAM = 'opened'
export const POPUP_OPENED_AUTOMATICALLY = 'automatically'
export const POPUP_OPENED_AUTOMATICALLY_URL = `${POPUP_URL}?${POPUP_OPENED_PARAM}=${POPUP_OPENED_AUTOMATICALLY}`

/** The port that each open popup holds to the worker. */
export const POPUP_PORT_NAME = 'popup'
/** Said there to a popup that is open when the next call begins. */
export const SHOW_CALL = 'show-call'
