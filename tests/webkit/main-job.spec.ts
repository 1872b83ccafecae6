import { expect, test } from './fixtures.ts'

/** Runs in the page. */
function linkInMiddle(list: string) {
  const links = [...document.querySelectorAll(`:is(tbody, main li) a[href^="${list}/"]`)]
  const shown = links.filter((link) => link.getClientRects().length > 0)
  return shown[Math.floor(shown.length / 2)]?.getAttribute('href')
}

/** Runs in the page. */
function besideLink(address: string) {
  const links = [...document.querySelectorAll(`:is(tbody, main li) a[href="${address}"]`)]
  const link = links.find((link) => link.getClientRects().length > 0)
  link?.scrollIntoView({ block: 'center' })
  return link?.closest('td')?.nextElementSibling ?? link?.closest('li')
}

test('a press in a row opens what stands there, not what stands last', async ({ safari }) => {
  const path = () => safari.read(() => location.pathname)
  for (const list of ['/patients', '/note-templates', '/visits']) {
    await safari.goTo(list)
    await expect.poll(() => safari.read(linkInMiddle, list)).toBeTruthy()
    const address = `${await safari.read(linkInMiddle, list)}`
    await safari.pressOn(besideLink, address)
    await expect.poll(path).not.toBe(list)
    expect(await path()).toBe(address)
  }
})

/** Runs in the page: how long a text is that scrolls, and how much of it lies below what is in sight. */
function readScroll(scrolling: string) {
  const { scrollHeight = 0, scrollTop = 0, clientHeight = 0 } = document.querySelector(scrolling) ?? {}
  return { length: scrollHeight, below: scrollHeight - scrollTop - clientHeight }
}

test('a long answer is followed to its end, and keeps its length', async ({ safari, control }) => {
  await control({ set: { path: 'settings', value: { pace_ms: 1 } } })
  await safari.goTo('/chat')
  await safari.press('Ask about your practice, or type @ to bring in a patient.')
  await safari.type('Tell me everything #long')
  await safari.press('Send')
  await safari.see('Copy message')
  const thread = () => safari.read(readScroll, '[data-thread-scroll]')
  await expect.poll(thread).toMatchObject({ below: 0 })

  // Were a part above drawn only when it comes into sight, it would push away what is read.
  const { length } = await thread()
  await safari.goTo(await safari.read(() => location.pathname + location.search))
  await expect.poll(thread).toEqual({ length, below: 0 })
})

test('a short visit is heard, followed, paused, resumed and ended, and becomes a note', async ({
  safari,
  control,
}) => {
  // Any faster, and each new line takes back what the one before has scrolled away.
  await control({ set: { path: 'settings', value: { timings: { 'spoken-word': 70 } } } })
  const transcript = () => safari.read(readScroll, '[role=log]')
  const hear = (length: number) =>
    expect.poll(async () => (await transcript()).length, 'length of transcript').toBeGreaterThan(length)

  await safari.goTo('/visits/1102/session')
  await safari.press('Start session')
  await safari.press('Show transcription')
  await hear(900)
  await safari.press('Pause')
  await expect.poll(transcript).toMatchObject({ below: 0 })
  const { length } = await transcript()
  await safari.press('Resume')
  await hear(length)
  await safari.press('End session')
  await safari.press('End and save')
  await safari.see('Control programado de diabetes.')
})

test('a chat is renamed with the mouse', async ({ safari }) => {
  await safari.goTo('/chat')
  await safari.hover('Who takes ibuprofen?')
  await safari.press('Chat options for Who takes ibuprofen?')
  await safari.press('Rename')
  await safari.type('Tablets\uE007')
  await safari.see('Chat options for Tablets')
})

/** Runs in the page: whether the match that the search stands on can be read. */
function isMatchInSight() {
  const [match] = CSS.highlights.get('transcript-active-match') ?? []
  const { top, bottom } = match instanceof Range ? match.getBoundingClientRect() : new DOMRect()
  return 0 < top && bottom < innerHeight
}

test('a search in a long transcript goes on to what is far below', async ({ safari }) => {
  await safari.goTo('/visits/1130')
  await safari.press('Full transcript')
  await safari.press('Search')
  await safari.type('ibuprofen')
  await safari.see('1/54')
  await safari.type('\uE007\uE007')
  await safari.see('3/54')
  await expect.poll(() => safari.read(isMatchInSight)).toBe(true)
})
