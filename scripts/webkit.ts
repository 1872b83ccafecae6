import { findOnPath } from './chromium.ts'
import { installIfMissing } from './debian.ts'

/** Safari's engine in a plain window, and what drives it. */
const PACKAGE = 'webkit2gtk-driver'

export const WANTED = `Safari's engine (${PACKAGE})`

/** Undefined where journeys can't use it. */
export const findWebKit = () => findOnPath(['WebKitWebDriver'])

export const installWebKit = () => installIfMissing(findWebKit, PACKAGE)
