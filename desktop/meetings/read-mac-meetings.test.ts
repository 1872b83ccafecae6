import { expect, test } from 'vitest'
import { readMacMeetings } from './read-mac-meetings'

const HELPER = '/Applications/Halvend.app/Contents/Resources/audio-input-processes'

/** The answers of the two programs; null for one that fails. */
const read = ({ zoom = null, holders }: { zoom?: string | null; holders: unknown }) =>
  readMacMeetings({
    runProbe: (file) => Promise.resolve(file === 'pgrep' ? zoom : (JSON.stringify(holders) ?? null)),
    audioInputProcessesPath: HELPER,
    executablePath: '/Applications/Halvend.app/Contents/MacOS/Halvend',
  })

const holder = (bundleId: string | null, name: string | null, path: string | null = null) => ({
  bundleId,
  name,
  path,
})

test('a Zoom meeting is one meeting, and each other application that holds the microphone is one', async () => {
  const holders = [
    holder('us.zoom.xos', 'zoom.us'),
    holder('com.google.Chrome', 'Google Chrome'),
    holder('com.google.Chrome', 'Google Chrome Helper'),
    holder(null, null, '/opt/calls/softphone'),
    holder(null, null),
    holder('com.apple.VoiceMemos', 'Voice Memos'),
    holder(null, 'corespeechd'),
    holder('com.apple.dictation', 'Diktat', '/System/DictationIM.app/Contents/MacOS/DictationIM'),
    holder('com.halvend', 'Halvend', '/Applications/Halvend.app/Contents/MacOS/Halvend'),
    holder(null, 'listener', '/Users/ada/halvend/desktop/build-resources/system-audio-capture'),
  ]
  expect(await read({ zoom: '4711\n', holders })).toEqual([
    { key: 'zoom', app: 'Zoom', kind: 'known' },
    { key: 'audio:com.google.Chrome', app: 'Google Chrome', kind: 'unknown' },
    { key: 'audio:softphone', app: 'softphone', kind: 'unknown' },
  ])
})

test.each([undefined, { error: 'no access' }, ['Chrome']])(
  'what the helper answers in place of a list, %o, holds no meeting',
  async (holders) => {
    expect(await read({ holders })).toEqual([])
  },
)
