import { copy } from '../shared/copy'
import { element } from '../shared/element'
import type { PopupContent } from './popup-content'
import {
  formatElapsed,
  interruptedPillLabel,
  isInterruptedPill,
  RECORDING_LABEL,
  RECORDING_PILL,
  type InterruptedPill,
  type RecordingTimes,
  type RunningPill,
} from './recording-pill'

const TIMER_INTERVAL_MS = 1_000
const WAVE_BARS = 5

/** How the recording stands. Its clock runs until the signal ends. */
export function recordingRow(
  { pill, ...times }: NonNullable<PopupContent['recording']>,
  signal: AbortSignal,
): HTMLElement {
  const wave = element('span', { class: 'wave', 'aria-hidden': 'true' })
  for (let bar = 0; bar < WAVE_BARS; bar += 1) wave.append(element('span', {}))
  const state = isInterruptedPill(pill) ? interruption(pill, times, signal) : progress(pill, times, signal)
  return element('div', { class: `recording ${pill}` }, wave, ...state)
}

function interruption(pill: InterruptedPill, times: RecordingTimes, signal: AbortSignal): HTMLElement[] {
  const label = (now: number) => interruptedPillLabel(pill, { ...times, now })
  return [times.startedAt === null ? element('span', {}, label(Date.now())) : ticking(label, signal)]
}

function progress(pill: RunningPill, times: RecordingTimes, signal: AbortSignal): HTMLElement[] {
  const clock = clockOf(pill, times, signal)
  const label = element('span', { class: 'state' }, copy(RECORDING_LABEL[pill]))
  return clock ? [label, element('span', { class: 'dot', 'aria-hidden': 'true' }), clock] : [label]
}

function clockOf(
  pill: RunningPill,
  { startedAt, recordedSeconds }: RecordingTimes,
  signal: AbortSignal,
): HTMLElement | null {
  const isPaused = pill === RECORDING_PILL.PAUSED
  if (startedAt !== null) {
    return isPaused
      ? timer(formatElapsed(startedAt, Date.now()))
      : ticking((now) => formatElapsed(startedAt, now), signal)
  }
  return isPaused && recordedSeconds !== null ? timer(formatElapsed(0, recordedSeconds * 1_000)) : null
}

/** Screen readers can look the time up, and are not told of every second. */
const timer = (text: string) => element('span', { class: 'clock', role: 'timer', 'aria-live': 'off' }, text)

function ticking(textAt: (now: number) => string, signal: AbortSignal): HTMLElement {
  const clock = timer(textAt(Date.now()))
  const interval = setInterval(() => (clock.textContent = textAt(Date.now())), TIMER_INTERVAL_MS)
  signal.addEventListener('abort', () => clearInterval(interval))
  return clock
}
