import { replayIntegration, type Event } from '@sentry/react'
import { hideInstalledFolder } from '@/utils/sanitize-route'
import { scrubSurroundings } from './events'
import { FILTERED, filterUrlQuery, mapEntries } from './scrubbing'
import { ADDRESS_ATTRIBUTES, STYLE_ATTRIBUTES, TEXT_ATTRIBUTES } from '../replay-mask/attributes'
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
      Object.assign(note.data, { payload: filterAddresses(note.data.payload) })
      return note
    },
  })
  // The library offers no hook for the pictures, but hands these options on to its recorder, which has one.
  const recorderOptions: unknown = Reflect.get(replay, '_recordingOptions')
  if (typeof recorderOptions !== 'object' || recorderOptions === null) return []
  Object.assign(recorderOptions, { plugins: [{ name: 'addresses', eventProcessor: filterPicture }] })
  return [replay, { name: 'ReplaySummaries', processEvent: scrubReplaySummary }]
}

/** What browsers put before the name of a chosen file. The recorder masks every input but those. */
const CHOSEN_FILE = 'C:\\fakepath\\'

/** In place: a picture of a page is big. Its own address and those of its links have the same names. */
function filterPicture<Part extends object>(part: Part): Part {
  for (const [name, entry] of Object.entries(part)) {
    if (typeof entry === 'object' && entry !== null) filterPicture(entry)
    else if (typeof entry === 'string') {
      if (ADDRESS_ATTRIBUTES.includes(name)) {
        Object.assign(part, { [name]: maskLink(entry) && filterUrlQuery(entry) })
      } else if (STYLE_ATTRIBUTES.includes(name)) Object.assign(part, { [name]: hideInstalledFolder(entry) })
      else if (entry.startsWith(CHOSEN_FILE)) Object.assign(part, { [name]: FILTERED })
    }
  }
  return part
}

function filterAddresses(value: unknown): unknown {
  if (typeof value === 'string') return filterUrlQuery(value)
  if (Array.isArray(value)) return value.map(filterAddresses)
  return typeof value === 'object' && value !== null ? mapEntries(value, filterAddresses) : value
}

function scrubReplaySummary(event: Event) {
  if (event.type !== 'replay_event') return event
  scrubSurroundings(event)
  return Object.assign(event, 'urls' in event && { urls: filterAddresses(event.urls) })
}
