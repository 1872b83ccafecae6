import { replayIntegration, type Event } from '@sentry/react'
import { hideInstalledFolder } from '@/utils/sanitize-route'
import { patternOf } from './addresses'
import { FILTERED, keepOnly } from './allowed'
import { REPLAY_NOTE, REPLAY_SUMMARY } from './reports'
import { ADDRESS_ATTRIBUTES, isLook, STYLE_ATTRIBUTES, TEXT_ATTRIBUTES } from '../replay-mask/attributes'
import { maskLink } from '../replay-mask/link-mask'

/**
 * Replays pass none of the reporting library's hooks for events, and each of their three parts holds the address
 * of the page: the pictures of the page, the notes between the pictures, and the summary that goes with them.
 */
export function privateReplay() {
  const replay = replayIntegration({
    maskAllText: true,
    maskAllInputs: true,
    blockAllMedia: true,
    maskAttributes: TEXT_ATTRIBUTES,
    beforeAddRecordingEvent(note) {
      keepOnly(note.data, REPLAY_NOTE)
      return note
    },
  })
  // The library offers no hook for the pictures, but hands these options on to its recorder, which has one.
  const recorderOptions: unknown = Reflect.get(replay, '_recordingOptions')
  if (typeof recorderOptions !== 'object' || recorderOptions === null) return []
  Object.assign(recorderOptions, { plugins: [{ name: 'attributes', eventProcessor: filterPicture }] })
  return [replay, { name: 'ReplaySummaries', processEvent: scrubReplaySummary }]
}

/** What browsers put before the name of a chosen file. The recorder masks every input but those. */
const CHOSEN_FILE = 'C:\\fakepath\\'

/** In place: a picture of a page is big. Its own address and those of its links have the same names. */
function filterPicture<Part extends object>(part: Part): Part {
  for (const [name, entry] of Object.entries(part)) {
    if (name === 'attributes' && isAttributes(entry)) dropUnknownAttributes(entry)
    if (typeof entry === 'object' && entry !== null) filterPicture(entry)
    else if (typeof entry === 'string') {
      if (ADDRESS_ATTRIBUTES.includes(name)) {
        Object.assign(part, { [name]: maskLink(entry) && patternOf(entry) })
      } else if (STYLE_ATTRIBUTES.includes(name)) Object.assign(part, { [name]: hideInstalledFolder(entry) })
      else if (entry.startsWith(CHOSEN_FILE)) Object.assign(part, { [name]: FILTERED })
    }
  }
  return part
}

/** Of one element: a list of changed ones has the same name. */
const isAttributes = (entry: unknown): entry is Record<string, unknown> =>
  typeof entry === 'object' && entry !== null && !Array.isArray(entry)

/** The recorder itself masks the texts that we name to it. */
const HANDLED = [...TEXT_ATTRIBUTES, ...ADDRESS_ATTRIBUTES, ...STYLE_ATTRIBUTES]

function dropUnknownAttributes(attributes: Record<string, unknown>) {
  for (const [name, value] of Object.entries(attributes)) {
    if (typeof value === 'string' && !HANDLED.includes(name) && !isLook(name, value)) delete attributes[name]
  }
}

const scrubReplaySummary = (event: Event) =>
  event.type === 'replay_event' ? keepOnly(event, REPLAY_SUMMARY) : event
