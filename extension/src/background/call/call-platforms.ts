import { CALL_PLATFORM } from '@/services/browser-extension/constants'
import type { CallPlatform } from '@/services/browser-extension/types'
import { parseAddress } from '../parse-address'
import { CALL_PLACES, roomIn } from './call-places'
import type { CallRoom } from './call-room'

// A call is recognised from its tab's address alone, and nothing of the address is stored or sent: only the platform.

const isOn = ({ hostname }: URL, host: string) =>
  host.startsWith('*.') ? `.${hostname}`.endsWith(host.slice(1)) : hostname === host

const placesAt = (address: URL, platform: CallPlatform) =>
  CALL_PLACES[platform].filter(({ hosts }) => hosts.some((host) => isOn(address, host)))

export function callRoomForUrl(url: string | undefined): CallRoom | null {
  const address = parseHttpsUrl(url)
  if (!address) return null
  for (const platform of Object.values(CALL_PLATFORM)) {
    for (const { hosts, rooms } of placesAt(address, platform)) {
      for (const [form, room] of rooms.entries()) {
        const name = room instanceof RegExp ? roomIn(address.pathname, room) : room(address)
        if (name === null) continue
        return { platform, names: name ? { [`${hosts[0]} ${form}`]: name.toLowerCase() } : {} }
      }
    }
  }
  return null
}

/** Nobody is in a call just because they are on a page where joined calls go on: other things are shown there, too. */
export type CallPage = 'room' | 'joined' | 'of the platform' | 'elsewhere'

/** What an address that is no room has to do with calls of that platform. */
export function callPageOf(url: string | undefined, platform: CallPlatform): Exclude<CallPage, 'room'> {
  const address = parseHttpsUrl(url)
  const places = address ? placesAt(address, platform) : []
  if (places.length === 0) return 'elsewhere'
  return places.some(({ joined }) => joined?.test(address?.pathname ?? '')) ? 'joined' : 'of the platform'
}

/** Whose calls go on at this address, if one does. */
export const platformOfJoinedCall = (url: string | undefined) =>
  Object.values(CALL_PLATFORM).find((platform) => callPageOf(url, platform) === 'joined')

/** For the manifest: the pages of calls, in which our script shows the card and reads where the patient is heard. */
export const callPages = (): string[] =>
  Object.values(CALL_PLACES)
    .flat()
    .flatMap(({ hosts, pages }) => hosts.flatMap((host) => pages.map((page) => `https://${host}${page}`)))

export function parseHttpsUrl(url: string | undefined): URL | null {
  const address = parseAddress(url)
  return address?.protocol === 'https:' ? address : null
}
