import type { DetectedMeeting, InputHolder } from './records'
import { toUnknownMeetings } from './unknown-meetings'
import { imageOf } from './windows-processes'

const lowerCaseSet = (names: string[]) => new Set(names.map((name) => name.toLowerCase()))

/** Programs that use the microphone for something else than calls. */
const IGNORED_PACKAGE_FAMILIES = lowerCaseSet([
  'Microsoft.WindowsSoundRecorder_8wekyb3d8bbwe',
  'Microsoft.WindowsCamera_8wekyb3d8bbwe',
  'Microsoft.ScreenSketch_8wekyb3d8bbwe',
  // The sound settings show how loud the microphone is.
  'windows.immersivecontrolpanel_cw5n1h2txyewy',
  '5319275A.WhatsAppDesktop_cv1g1gvanyjgm',
  'TelegramMessengerLLP.TelegramDesktop_t4vj0pshhgkwm',
])
const IGNORED_EXECUTABLES = lowerCaseSet(['sapisvr.exe', 'VoiceAccess.exe', 'Telegram.exe', 'Loom.exe'])

/** By package family or file name. */
const APP_NAMES = new Map([
  ['msteams_8wekyb3d8bbwe', 'Microsoft Teams'],
  ['microsoftteams_8wekyb3d8bbwe', 'Microsoft Teams'],
  ['chrome.exe', 'Google Chrome'],
  ['msedge.exe', 'Microsoft Edge'],
  ['firefox.exe', 'Firefox'],
  ['brave.exe', 'Brave'],
  ['teams.exe', 'Microsoft Teams'],
  ['zoom.exe', 'Zoom'],
])

export const toWindowsPlatformMeetings = (holders: InputHolder[]): DetectedMeeting[] =>
  toUnknownMeetings(holders, (holder) => {
    const packageFamily = holder.bundleId?.toLowerCase()
    const image = imageOf(holder)
    if (packageFamily && IGNORED_PACKAGE_FAMILIES.has(packageFamily)) return null
    if (image && IGNORED_EXECUTABLES.has(image)) return null
    const identity = packageFamily ?? image
    return identity ? { identity, app: APP_NAMES.get(identity) ?? readableName(holder, identity) } : null
  })

const readableName = ({ bundleId, name }: InputHolder, identity: string) =>
  bundleId === null ? (name ?? identity).replace(/\.exe$/i, '') : bundleId.replace(/_[^_]*$/, '')
