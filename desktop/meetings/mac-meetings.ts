import { posix } from 'node:path'
import type { DetectedMeeting, InputHolder } from './records'
import { toUnknownMeetings } from './unknown-meetings'

/** Programs that use the microphone for something else than calls. */
const IGNORED_BUNDLE_IDS = new Set([
  // Its calls are found by a probe of their own, and one call must not count as two meetings.
  'us.zoom.xos',
  'com.apple.Siri',
  'com.apple.siri.launcher',
  'com.apple.SiriNCService',
  'com.apple.VoiceMemos',
  // The sound settings show how loud the microphone is.
  'com.apple.systempreferences',
  'com.apple.Sound-Settings.extension',
  'com.apple.PhotoBooth',
  'com.apple.QuickTimePlayerX',
  'com.apple.screencaptureui',
  'com.apple.MobileSMS',
  'net.whatsapp.WhatsApp',
  'ru.keepcoder.Telegram',
  'com.tdesktop.Telegram',
  'com.loom.desktop',
])

/** By their own name or that of their file: people may know them by another one, in their own language. */
const IGNORED_EXECUTABLES = new Set([
  'assistantd',
  'siriactionsd',
  'corespeechd',
  'speechrecognitiond',
  'DictationIM',
  'screencapture',
])

const namesOf = ({ name, path }: InputHolder) =>
  [name, path && posix.basename(path)].filter((known) => known !== null)

export const toUnknownPlatformMeetings = (holders: InputHolder[]): DetectedMeeting[] =>
  toUnknownMeetings(holders, (holder) => {
    const names = namesOf(holder)
    if (holder.bundleId !== null && IGNORED_BUNDLE_IDS.has(holder.bundleId)) return null
    if (names.some((name) => IGNORED_EXECUTABLES.has(name))) return null
    const identity = holder.bundleId ?? names[0]
    return identity ? { identity, app: holder.name ?? identity } : null
  })
