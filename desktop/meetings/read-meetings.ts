import { runProbe } from './probe'
import { readMacMeetings } from './read-mac-meetings'
import { readWindowsMeetings } from './read-windows-meetings'
import type { DetectedMeeting } from './records'

interface Computer {
  platform: string
  /** Of the running executable. */
  executablePath: string
  /** The helper program that lists who holds a microphone, on macOS. */
  audioInputProcessesPath: string
}

/** The calls that are going on in other applications. What cannot be read holds none. */
export function readMeetings({ platform, ...paths }: Computer): Promise<DetectedMeeting[]> {
  if (platform === 'darwin') return readMacMeetings({ runProbe, ...paths })
  if (platform === 'win32') return readWindowsMeetings({ runProbe, ...paths })
  return Promise.resolve([])
}
