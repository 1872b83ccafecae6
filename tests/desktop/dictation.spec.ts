import { expect, test } from './fixtures.ts'

const HOTKEY = 'AltRight'

test('what is said while the key is held is pasted, tidied up; Escape takes it back', async ({ desktop }) => {
  await desktop.signIn('owner')
  const page = await desktop.page('dictate')
  await expect(page.locator('#root > *')).toBeAttached()
  const clipboard = async () => (await desktop.system()).clipboard
  const pressed = () => desktop.call<string[]>('keyboard.pressed')

  await desktop.call('keyboard.down', HOTKEY)
  await expect.poll(() => desktop.window('dictate')).toMatchObject({ isVisible: true, isFocused: false })
  await page.waitForTimeout(3_000)
  await desktop.call('keyboard.up', HOTKEY)
  await expect.poll(clipboard).toMatch(/^\w.+/)
  await expect.poll(pressed).toEqual(['MetaLeft+KeyV'])

  const pasted = await clipboard()
  await desktop.call('keyboard.down', HOTKEY)
  await desktop.call('keys.press', 'Escape')
  await expect.poll(() => desktop.window('dictate')).toMatchObject({ isVisible: false })
  expect(await clipboard()).toBe(pasted)
})
