import { expect, test } from 'vitest'
import { callPages, callPageOf, callRoomForUrl } from './call-platforms'
import { areDifferentRooms, isSameRoom } from './call-room'

const ROOMS = {
  'google-meet': [
    'https://meet.google.com/abc-defg-hij?authuser=1',
    'https://meet.google.com/meet/abc-defg-hij/',
  ],
  zoom: [
    'https://app.zoom.us/wc/12345678901/join?fromPWA=1',
    'https://us02web.zoom.us/wc/join/12345678901',
    'https://zoom.us/j/123456789?pwd=x',
    'https://agency.zoomgov.com/j/1234567890',
  ],
  'doxy-me': [
    'https://doxy.me/dr.lopez',
    'https://www.doxy.me/DrLopez/',
    'https://doxy.me/clinic/dr-lopez',
    'https://clinic.doxy.me/dr-lopez',
  ],
  'microsoft-teams': [
    'https://teams.live.com/meet/9312345678901?p=x',
    'https://teams.microsoft.com/meet/2345678901234?p=x',
    'https://teams.microsoft.com/v2/?meetingjoin=true#/meet/2345678901234?p=x',
    'https://teams.microsoft.com/l/meetup-join/19%3ameeting/0?context=x',
    'https://gov.teams.microsoft.us/l/meetup-join/19%3ameeting/0',
    'https://teams.cloud.microsoft/v2/#/l/meetup-join/19:meeting/0',
  ],
  webex: [
    'https://clinic.webex.com/meet/lopez',
    'https://clinic.webex.com/clinic/j.php?MTID=m1',
    'https://clinic.webex.com/wbxmjs/joinservice/sites/clinic',
  ],
  whereby: ['https://whereby.com/lopez', 'https://www.whereby.com/lopez', 'https://clinic.whereby.com/lopez'],
  simplepractice: ['https://video.simplepractice.com/appt-0123456789abcdef0123456789abcdef?x=1'],
  therapynotes: ['https://www.therapyportal.com/p/lopez/telehealth/telehealthsession/clinician/1/'],
  jane: ['https://clinic.janeapp.com/video_chat_sessions/0a1b2c?x=1'],
  'sessions-health': ['https://meet.sessionshealth.com/aB3dE'],
  'goto-meeting': [
    'https://meet.goto.com/123456789',
    'https://meet.goto.com/dr-lopez',
    'https://app.goto.com/meeting/123456789',
    'https://global.gotomeeting.com/join/123456789',
  ],
  ringcentral: ['https://v.ringcentral.com/join/123456789'],
  jitsi: [
    'https://meet.jit.si/QuietRoomsListen',
    'https://8x8.vc/vpaas-magic-cookie-0123456789abcdef0123456789abcdef/room',
  ],
  facetime: ['https://facetime.apple.com/join#v=1&p=abc&k=def'],
}

/** Our script shows the card there, and reads in which headset the patient is heard. */
const runsOurScript = (url: string) => callPages().some((pattern) => matches(pattern, url))

test.each(Object.entries(ROOMS).flatMap(([platform, urls]) => urls.map((url) => [url, platform] as const)))(
  '%s is a room of %s, where our script runs',
  (url, platform) => {
    expect([callRoomForUrl(url)?.platform, runsOurScript(url)]).toEqual([platform, true])
  },
)

test.each([
  ['microsoft-teams', 'https://teams.live.com/v2/'],
  ['microsoft-teams', 'https://teams.live.com/light-meetings/launch?agent=web'],
  ['microsoft-teams', 'https://teams.microsoft.com/v2/'],
  ['microsoft-teams', 'https://teams.microsoft.com/light-meetings/launch?agent=web'],
  ['ringcentral', 'https://v.ringcentral.com/conf/on/123456789'],
] as const)('a call of %s may go on at %s, where our script runs, too', (platform, url) => {
  expect([callPageOf(url, platform), callPageOf(url, 'zoom'), runsOurScript(url)]).toEqual([
    'joined',
    'elsewhere',
    true,
  ])
})

test.each([
  undefined,
  'no address',
  'chrome://newtab/',
  'http://meet.google.com/abc-defg-hij',
  'https://meet.google.com/ABC-defg-hij',
  'https://meet.google.com.evil.test/abc-defg-hij',
  'https://evil-zoom.us/j/123456789',
  'https://evil.test/?next=https://meet.google.com/abc-defg-hij',
  'https://meet.google.com/landing',
  'https://zoom.us/wc/home',
  'https://www.zoomgov.com/join',
  'https://doxy.me/Sign-In',
  'https://doxy.me/account/dashboard',
  'https://help.doxy.me/dr-lopez',
  'https://clinic.doxy.me/dr-lopez/settings',
  'https://a.clinic.doxy.me/dr-lopez',
  'https://teams.microsoft.com/v2/',
  'https://teams.live.com/meet/',
  'https://www.webex.com/',
  'https://whereby.com/information/pricing',
  'https://docs.whereby.com/lopez',
  'https://video.simplepractice.com/connection-test',
  'https://www.therapyportal.com/p/lopez/telehealth/',
  'https://clinic.janeapp.com/video_chat_sessions/Test',
  'https://clinic.janeapp.com/admin#schedule',
  'https://app.goto.com/meeting/',
  'https://v.ringcentral.com/.join/',
  'https://meet.jit.si/static/close.html',
  'https://facetime.apple.com/join',
])('%s is no room', (url) => {
  expect(callRoomForUrl(url)).toBeNull()
})

/** Each line is the way into one call; whatever stands on two lines is certainly two calls, where it can be compared. */
const WAYS_INTO_CALLS = [
  ['https://meet.google.com/abc-defg-hij?authuser=1', 'https://meet.google.com/meet/abc-defg-hij'],
  ['https://meet.google.com/xyz-defg-hij'],
  [
    'https://zoom.us/j/123456789?pwd=x',
    'https://app.zoom.us/wc/123456789/join',
    'https://zoom.us/wc/join/123456789',
  ],
  ['https://zoom.us/j/123456780', 'https://app.zoom.us/wc/123456780/start'],
  ['https://doxy.me/DrLopez', 'https://doxy.me/drlopez/'],
  [
    'https://teams.microsoft.com/l/meetup-join/19%3ameeting_Nzc0%40thread.v2/0?context=a',
    'https://teams.microsoft.com/v2/?x#/l/meetup-join/19:meeting_Nzc0@thread.v2/0?context=b',
  ],
  ['https://teams.microsoft.com/l/meetup-join/19%3ameeting_OTk5%40thread.v2/0?context=a'],
  [
    'https://clinic.webex.com/clinic/j.php?MTID=m1',
    'https://clinic.webex.com/wbxmjs/joinservice/sites/clinic/meeting/download/1',
  ],
  [
    'https://clinic.webex.com/clinic/j.php?MTID=m2',
    'https://clinic.webex.com/wbxmjs/joinservice/sites/clinic/meeting/download/2',
  ],
  [
    'https://www.therapyportal.com/p/lopez/telehealth/telehealthsession/clinician/71/',
    'https://www.therapyportal.com/p/lopez/telehealth/telehealthsession/clinician/71/room',
  ],
  ['https://www.therapyportal.com/p/lopez/telehealth/telehealthsession/clinician/72/'],
  ['https://meet.goto.com/dr-lopez', 'https://meet.goto.com/123456789'],
  ['https://facetime.apple.com/join#v=1&p=abc&k=def'],
  ['https://facetime.apple.com/join#v=1&p=xyz&k=def'],
  ['https://meet.jit.si/DrLopez/first', 'https://meet.jit.si/drlopez/first/'],
  ['https://meet.jit.si/DrLopez/second'],
]

test('one call keeps its room through all forms of its address, and another room is told from it', () => {
  const rooms = WAYS_INTO_CALLS.map((urls) => urls.map((url) => callRoomForUrl(url) ?? expect.fail(url)))
  for (const way of rooms) {
    for (const room of way) expect(areDifferentRooms(room, way[0]!), JSON.stringify(way)).toBe(false)
    for (const [first] of rooms.filter((other) => other !== way)) {
      expect(areDifferentRooms(way[0]!, first!), JSON.stringify([way, first])).toBe(true)
    }
  }
  const [invitation, service] = rooms[7] ?? []
  expect(isSameRoom(invitation!, service!), 'forms that cannot be compared prove nothing').toBe(false)
})

/** As the browser reads a pattern: the path with the query, never the fragment; `*.` also stands for nothing. */
function matches(pattern: string, url: string): boolean {
  const [, host = '', path = ''] = /^https:\/\/([^/]+)(\/.*)$/.exec(pattern) ?? []
  const { hostname, pathname, search } = new URL(url)
  const isHost = host.startsWith('*.') ? `.${hostname}`.endsWith(host.slice(1)) : hostname === host
  const asExpression = path
    .split('*')
    .map((part) => part.replace(/[.?+^$()[\]{}|\\]/g, '\\$&'))
    .join('.*')
  return isHost && new RegExp(`^${asExpression}$`).test(pathname + search)
}
