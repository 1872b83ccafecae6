import { expect, test } from './fixtures.ts'

/** Until the speech service has written down the first words, "Referral letter", of as many dictations. */
const speak = (log: (query: string) => Promise<unknown>, dictations = 1) => {
  const words = Array.from({ length: dictations }, () => 'referral letter').join('.*"Termination".*')
  return expect
    .poll(async () => JSON.stringify(await log('kind=socket')).replaceAll('\\', ''))
    .toMatch(new RegExp(words, 'i'))
}

/** Settles when the widget is told of a voice. */
const hearVoice = () =>
  new Promise<void>((resolve) => {
    window.desktopBridge?.onWidgetAudioLevel((level) => level > 0.5 && resolve())
  })

test('each sentence that is said while the key is held is pasted; Escape takes it back', async ({
  desktop,
  log,
}) => {
  await desktop.signIn('owner')
  await desktop.dictation()
  const clipboard = async () => (await desktop.system()).clipboard

  await desktop.call('keyboard.down', 'AltRight')
  await expect.poll(() => desktop.window('dictate')).toMatchObject({ isVisible: true, isFocused: false })
  await (await desktop.page('widget')).evaluate(hearVoice)
  await speak(log)
  await desktop.call('keyboard.up', 'AltRight')
  await desktop.call('keyboard.down', 'AltRight')
  await speak(log, 2)
  await desktop.call('keyboard.up', 'AltRight')
  await expect.poll(() => desktop.call('keyboard.pressed')).toEqual(['Meta+V', 'Meta+V'])
  const pasted = await clipboard()
  expect(pasted).toMatch(/^Referral letter\b.*\.$/)

  await desktop.call('keyboard.down', 'AltRight')
  await expect.poll(() => desktop.window('dictate')).toMatchObject({ isVisible: true })
  await desktop.call('keyboard.down', 'Escape')
  await expect.poll(() => desktop.window('dictate')).toMatchObject({ isVisible: false })
  expect(await clipboard()).toBe(pasted)
})

test.describe('on Windows', () => {
  test.use({ platform: 'win32', system: { clipboard: 'About another patient' } })

  test('what was dictated hands-free until a session begins is kept while the clipboard takes nothing', async ({
    desktop,
    log,
  }) => {
    const main = await desktop.signIn('owner')
    await desktop.dictation()
    const widget = await desktop.page('widget')
    await widget.evaluate(() => window.desktopBridge?.dictateToggleHandsFree('widget'))
    await expect.poll(() => desktop.window('dictate')).toMatchObject({ isVisible: true })
    await speak(log)
    await desktop.call('system.change', { isClipboardHeld: true })
    await main.evaluate(() => window.desktopBridge?.notchSetActive('Helen Marsh', 101, 1, false))
    await expect
      .poll(async () => (await desktop.system()).dialogs)
      .toContainEqual(expect.objectContaining({ message: 'Your dictation was not pasted.' }))
    await desktop.call('system.change', { isClipboardHeld: false })
    await desktop.answer('Copy text')
    await expect.poll(async () => (await desktop.system()).clipboard).toMatch(/^Referral letter\b/)
    expect(await desktop.call('keyboard.pressed')).toEqual([])
  })
})
