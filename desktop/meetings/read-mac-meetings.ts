import { dirname, posix, resolve } from 'node:path'
import { z } from 'zod'
import { CAPTURE_PROGRAM } from '../system-audio/capture-program'
import { toUnknownPlatformMeetings } from './mac-meetings'
import type { RunProbe } from './probe'
import type { DetectedMeeting, InputHolder } from './records'

/** Zoom runs it for as long as a meeting lasts. */
const ZOOM_MEETING_PROCESS = 'CptHost'
const ZOOM_MEETING: DetectedMeeting = { key: 'zoom', app: 'Zoom', kind: 'known' }

const text = z.string().nullable()
const holdersSchema = z.array(z.object({ bundleId: text, name: text, path: text }))

/** The shell and its helpers listen, too; that is no call. */
export const isOwnCaptureProcess = ({ path }: InputHolder, ownBundleRoot: string) =>
  path !== null && (posix.basename(path) === CAPTURE_PROGRAM || path.startsWith(ownBundleRoot))

interface MacProbes {
  runProbe: RunProbe
  /** The helper program that lists who holds a microphone. */
  audioInputProcessesPath: string
  /** Of the running executable. */
  executablePath: string
}

async function readZoomMeeting({ runProbe }: MacProbes) {
  const found = await runProbe('pgrep', ['-x', ZOOM_MEETING_PROCESS])
  return found === null ? [] : [ZOOM_MEETING]
}

async function readAudioInputProcesses(probes: MacProbes): Promise<InputHolder[]> {
  const ownBundleRoot = resolve(dirname(probes.executablePath), '../..')
  const holders = parseHolders(await probes.runProbe(probes.audioInputProcessesPath))
  return holders.filter((holder) => !isOwnCaptureProcess(holder, ownBundleRoot))
}

function parseHolders(output: string | null): InputHolder[] {
  try {
    return holdersSchema.parse(JSON.parse(output ?? '[]'))
  } catch {
    return []
  }
}

export async function readMacMeetings(probes: MacProbes): Promise<DetectedMeeting[]> {
  const [zoom, holders] = await Promise.all([readZoomMeeting(probes), readAudioInputProcesses(probes)])
  return [...zoom, ...toUnknownPlatformMeetings(holders)]
}
