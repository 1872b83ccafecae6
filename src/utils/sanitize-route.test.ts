import { expect, test } from 'vitest'
import { sanitizeRoute, wayBackTo } from './sanitize-route'

const INSTALLED = 'file:///C:/Users/Jane%20Doe/AppData/Local/Vendral/app-2.3.1/resources/app.asar/dist'
const uuid = '3F2504E0-4f89-41d3-9a0c-0305e82c3301'

test.each([
  ['/visits/12', '/visits/:id'],
  ['/visits/12?utm_source=a%20b&name=Ana#/patients/' + uuid, '/visits/:id?utm_source=a+b#/patients/:id'],
  ['/visits/12-ana/session/', '/visits/:id/session/'],
  ['/patients/Ana-L%C3%B3pez', '/patients/:id'],
  ['https://records.example/ana', 'https://records.example/:id'],
  ['https://halvend.com/assets/DxQ.js', 'https://halvend.com/assets/DxQ.js'],
  ['/reset-password?token=abc&email=ana@example.com', '/reset-password'],
  ['index.html#/auth/sorvanta/handoff?code=abc', 'index.html#/auth/sorvanta/handoff'],
  [
    'https://api.halvend.com/team-invitations/kR3_x/invitee',
    'https://api.halvend.com/team-invitations/:id/:id',
  ],
  ['/team-invitations/accept/?token=kR3_x', '/team-invitations/accept/'],
  [`${INSTALLED}/index.html#/visits/12`, 'file:///#/visits/:id'],
  [`${INSTALLED}/index.html?widget=1`, 'file:///'],
  ['/Users/jane/Applications/Halvend.app/dist/index.html', '/'],
  [`${INSTALLED}/assets/DxQ.js`, 'file:///DxQ.js'],
  ['file://server/people/jane/Halvend/dist/index.html#/visits/12', 'file:///#/visits/:id'],
  ['/settings#', '/settings'],
  ['', ''],
])('%s is reported as %s', (address, reported) => {
  expect(sanitizeRoute(address)).toBe(reported)
})

test.each([
  ['/patients?searchText=Marsh&page=2', '/patients?page=2'],
  ['/visits?searchText=Marsh#today', '/visits#today'],
  ['/visits?name=a%20b', '/visits?name=a%20b'],
])('whoever signs in next gets from %s to %s', (address, wayBack) => {
  expect(wayBackTo(address)).toBe(wayBack)
})
