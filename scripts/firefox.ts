import { findOnPath } from './chromium.ts'
import { installIfMissing } from './debian.ts'

/** Without a sound card Firefox hears nothing, so the journeys bring one of their own. */
const PACKAGES = ['firefox-esr', 'pulseaudio']

export const WANTED = `Firefox and PulseAudio (${PACKAGES.join(', ')})`

/** Undefined where journeys can't use it. */
export const findFirefox = () =>
  findOnPath(['pulseaudio']) && (process.env.FIREFOX_PATH ?? findOnPath(['firefox-esr', 'firefox']))

export const installFirefox = () => installIfMissing(findFirefox, ...PACKAGES)
