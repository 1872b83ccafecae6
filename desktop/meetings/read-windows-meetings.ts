import type { RunProbe } from './probe'
import type { DetectedMeeting, InputHolder } from './records'
import { MICROPHONE_CONSENT_KEY, parseMicrophoneConsentStore } from './windows-holders'
import { toWindowsPlatformMeetings } from './windows-meetings'
import { parseTasklistImageNames, selectLiveHolders } from './windows-processes'

interface WindowsProbes {
  runProbe: RunProbe
  /** Of the running executable. */
  executablePath: string
}

async function readWindowsMeetingSignals({
  runProbe,
  executablePath,
}: WindowsProbes): Promise<InputHolder[]> {
  const [consentStore, tasks] = await Promise.all([
    runProbe('reg', ['query', MICROPHONE_CONSENT_KEY, '/s']),
    runProbe('tasklist', ['/FO', 'CSV', '/NH']).catch(() => null),
  ])
  if (!consentStore) return []
  const runningImages = tasks ? parseTasklistImageNames(tasks) : null
  return selectLiveHolders(parseMicrophoneConsentStore(consentStore), runningImages, executablePath)
}

export const readWindowsMeetings = async (probes: WindowsProbes): Promise<DetectedMeeting[]> =>
  toWindowsPlatformMeetings(await readWindowsMeetingSignals(probes))
