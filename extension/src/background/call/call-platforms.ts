import { CALL_PLATFORM } from '@/services/browser-extension/constants'
import type { CallPlatform } from '@/services/browser-extension/types'
import * as hosts from './call-hosts'
import { parseAddress } from '../parse-address'

// A call is recognised from its tab's address alone, and nothing of the address leaves this file: only the platform.

const ROOM_LINK_PATH = /^\/([a-z\d][\w.-]*)(?:\/[a-z\d][\w.-]*)?\/?$/i
const SINGLE_ROOM_PATH = /^\/([a-z\d][\w.-]*)\/?$/i

type IsRoom = (address: URL) => boolean

const isAt =
  (host: string | string[], path: RegExp): IsRoom =>
  ({ hostname, pathname }) =>
    [host].flat().includes(hostname) && path.test(pathname)

const isOnDomain = ({ hostname }: URL, domain: string) =>
  hostname === domain || hostname.endsWith(`.${domain}`)

const isBelow =
  (domain: string | string[], path: RegExp): IsRoom =>
  (address) =>
    [domain].flat().some((each) => isOnDomain(address, each)) && path.test(address.pathname)

const isApex = ({ hostname }: URL, domain: string) => hostname === domain || hostname === `www.${domain}`

/** Exactly one label before the domain, which is none of the platform's own sites. */
function isRoomSubdomain({ hostname }: URL, domain: string, siteHosts: ReadonlySet<string>): boolean {
  if (!hostname.endsWith(`.${domain}`)) return false
  const label = hostname.slice(0, -domain.length - 1)
  return !label.includes('.') && !siteHosts.has(label)
}

/** Any word may be a room, but for those that are pages of the site. */
function isRoomLink({ pathname }: URL, sitePages: ReadonlySet<string>, path = ROOM_LINK_PATH): boolean {
  const [, room] = path.exec(pathname) ?? []
  return room !== undefined && !sitePages.has(room.toLowerCase())
}

const isDoxyMeRoom: IsRoom = (address) =>
  (isApex(address, hosts.DOXY_ME_DOMAIN) && isRoomLink(address, hosts.DOXY_ME_SITE_PAGES)) ||
  (isRoomSubdomain(address, hosts.DOXY_ME_DOMAIN, hosts.DOXY_ME_SITE_HOSTS) &&
    isRoomLink(address, hosts.DOXY_ME_SITE_PAGES, SINGLE_ROOM_PATH))

/** Newer pages keep the meeting in the fragment. */
const isTeamsWorkMeeting: IsRoom = ({ hostname, pathname, hash }) =>
  hosts.TEAMS_WORK_HOSTS.includes(hostname) && `${pathname}${hash}`.includes('/l/meetup-join/')

const isWherebyRoom: IsRoom = (address) =>
  (isApex(address, hosts.WHEREBY_DOMAIN) ||
    isRoomSubdomain(address, hosts.WHEREBY_DOMAIN, hosts.WHEREBY_SITE_HOSTS)) &&
  isRoomLink(address, hosts.WHEREBY_SITE_PAGES, SINGLE_ROOM_PATH)

const isPublicJitsiRoom: IsRoom = (address) =>
  address.hostname === hosts.JITSI_HOST && isRoomLink(address, hosts.JITSI_SITE_PAGES)

const isFaceTimeLink: IsRoom = ({ hostname, pathname, hash }) =>
  hostname === hosts.FACETIME_HOST && pathname === '/join' && /^#p=|&p=/.test(hash)

const ROOMS: Record<CallPlatform, IsRoom[]> = {
  'google-meet': [isAt(hosts.GOOGLE_MEET_HOST, /^\/(?:meet\/)?[a-z]{3}-[a-z]{4}-[a-z]{3}\/?$/)],
  zoom: [isBelow(hosts.ZOOM_DOMAINS, /^\/(?:j|wc|wc\/join)\/\d{9,11}(?:\/|$)/)],
  'doxy-me': [isDoxyMeRoom],
  'microsoft-teams': [isAt(hosts.TEAMS_LIVE_HOST, /^\/meet\/\d/), isTeamsWorkMeeting],
  webex: [isBelow(hosts.WEBEX_DOMAIN, /^\/(?:meet\/[^/]|wbxmjs\/joinservice\/.|[^/]+\/j\.php$)/)],
  whereby: [isWherebyRoom],
  simplepractice: [isAt(hosts.SIMPLEPRACTICE_VIDEO_HOST, /^\/appt-[\da-f]+\/?$/i)],
  therapynotes: [isBelow(hosts.THERAPYNOTES_PORTAL_DOMAIN, /^\/p\/[^/]+\/telehealth\/telehealthsession\/./i)],
  // "test" is where a clinician tries the camera.
  jane: [isBelow(hosts.JANE_DOMAIN, /^\/video_chat_sessions\/(?![Tt][Ee][Ss][Tt]\/?$)[^/]+\/?$/)],
  'sessions-health': [isAt(hosts.SESSIONS_HEALTH_HOST, /^\/[a-z\d]+\/?$/i)],
  'goto-meeting': [
    isAt(hosts.GOTO_MEETING_HOST, /^\/[\w-]+\/?$/),
    isAt(hosts.GOTO_APP_HOST, /^\/meeting\/\d{9}(?:\/|$)/),
    isBelow(hosts.GOTO_LEGACY_DOMAIN, /^\/join\/\d{9}(?:\/|$)/),
  ],
  ringcentral: [isAt(hosts.RINGCENTRAL_HOST, /^\/join\/\d+(?:\/|$)/)],
  jitsi: [isAt(hosts.JAAS_HOST, /^\/vpaas-magic-cookie-[\da-f]+\/[^/]+\/?$/i), isPublicJitsiRoom],
  facetime: [isFaceTimeLink],
}

export function callPlatformForUrl(url: string | undefined): CallPlatform | null {
  const address = parseHttpsUrl(url)
  if (!address) return null
  return (
    Object.values(CALL_PLATFORM).find((platform) => ROOMS[platform].some((isRoom) => isRoom(address))) ?? null
  )
}

export function parseHttpsUrl(url: string | undefined): URL | null {
  const address = parseAddress(url)
  return address?.protocol === 'https:' ? address : null
}
