import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toBootSettings } from './boot-settings'
import { keepMessagePrefilled } from './prefill'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  document.body.replaceChildren()
})

function drawComposer() {
  const frame = document.createElement('iframe')
  frame.name = 'intercom-messenger-frame'
  document.body.append(frame)
  const composer = document.createElement('textarea')
  frame.contentDocument?.body.append(composer)
  return composer
}

test.each([
  ['keeps the text at once', { drawnAfterMs: 0, keepsTry: 0 }, 0],
  ['draws its composer late and keeps the second try', { drawnAfterMs: 5_000, keepsTry: 2 }, 2],
  ['never keeps it', { drawnAfterMs: 0, keepsTry: Infinity }, 3],
  ['never draws its composer', { drawnAfterMs: 11_000, keepsTry: 1 }, 0],
])('a messenger that %s gets the message again so often', (_, { drawnAfterMs, keepsTry }, expectedTries) => {
  let composer: HTMLTextAreaElement | undefined
  let tries = 0
  const keep = () => {
    if (composer && tries >= keepsTry) composer.value = 'My microphone stays off'
  }
  setTimeout(() => {
    composer = drawComposer()
    if (keepsTry === 0) keep()
  }, drawnAfterMs)
  vi.advanceTimersByTime(0)

  keepMessagePrefilled(() => {
    tries += 1
    keep()
  })
  vi.advanceTimersByTime(20_000)
  expect(tries).toBe(expectedTries)
})

test('the messenger learns who asks, as the backend vouches for', () => {
  const user = { id: 4, name: 'Daniel Brandt', emailAddress: 'daniel@demo.example', createdAt: 'unknown' }
  const facts = { appId: 'app', hidesLauncher: true, brandColor: '#09294e' }
  const visitor = {
    app_id: 'app',
    hide_default_launcher: true,
    action_color: '#09294e',
    background_color: '#09294e',
  }
  const known = {
    ...visitor,
    user_id: '4',
    name: 'Daniel Brandt',
    email: 'daniel@demo.example',
    user_hash: 'hash',
  }
  const bootAs = (createdAt: string) =>
    toBootSettings({ ...facts, identity: { user: { ...user, createdAt }, userHash: 'hash' } })
  expect(toBootSettings(facts)).toEqual(visitor)
  expect(bootAs('unknown')).toEqual(known)
  expect(bootAs('2031-05-04T09:30:00.900Z')).toEqual({ ...known, created_at: 1_935_653_400 })
})
