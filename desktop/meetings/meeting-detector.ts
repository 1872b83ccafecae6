import type { BrowserWindow } from 'electron'
import { sendToWindow } from '../bridge/send-to-page'
import { trackMeetings } from './meeting-tracking'
import type { DetectedMeeting, TrackedMeeting } from './records'

const POLL_INTERVAL_MS = 5_000

interface MeetingDetectorOptions {
  /** Rejects when the computer is too busy to say. What cannot be read otherwise holds no meetings. */
  readMeetings: () => Promise<DetectedMeeting[]>
  getMainWindow: () => BrowserWindow | null
  onMeetingDetected?: (meeting: { app: string; isAskedFor?: boolean }) => void
  onMeetingEnded?: () => void
}

/** Notices calls in other applications by who holds the microphone. */
export class MeetingDetector {
  readonly #options: MeetingDetectorOptions
  #meetings: TrackedMeeting[] = []
  #timer: NodeJS.Timeout | undefined

  constructor(options: MeetingDetectorOptions) {
    this.#options = options
  }

  start() {
    this.stop()
    this.#timer = setInterval(() => void this.#poll(), POLL_INTERVAL_MS)
    void this.#poll()
  }

  stop() {
    clearInterval(this.#timer)
  }

  /** Once more, those that are going on. Their page may record them, so their end counts, however short they were. */
  announceMeetings() {
    this.#meetings = this.#meetings.map((meeting) => ({ ...meeting, kind: 'known' }))
    for (const { app } of this.#meetings) this.#options.onMeetingDetected?.({ app, isAskedFor: true })
  }

  async #poll() {
    const { readMeetings, getMainWindow, onMeetingDetected, onMeetingEnded } = this.#options
    const detected = await readMeetings().catch(() => null)
    // A call that nobody had the time to look for goes on, and so does its session.
    if (!detected) return
    const change = trackMeetings(this.#meetings, detected, Date.now())
    this.#meetings = change.meetings
    const mainWindow = getMainWindow()
    if (change.endedCall) sendToWindow(mainWindow, 'main:call-ended', change.endedCall)
    // Who goes from one call to the next is in that one before the end of the last is noticed.
    const isNextOn = change.endedCall !== null && change.meetings.length > 0
    if (change.started.length > 0 || isNextOn) sendToWindow(mainWindow, 'main:call-started')
    for (const { app } of change.started) onMeetingDetected?.({ app })
    if (change.hasLastEnded) onMeetingEnded?.()
  }
}
