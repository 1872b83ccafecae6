import { mergeTests } from '@playwright/test'
import { WANTED } from '../../scripts/virtual-screen.ts'
import { test as onScreen } from '../virtual-screen.ts'
import { expect, test as base } from './fixtures.ts'

/** By its name, the left one would be pressed, too. */
const RIGHT_CONTROL = '105'

/** The application and `page`, which stands for another program, are real windows of one screen. */
const test = mergeTests(base, onScreen).extend({
  settings: ({ virtualScreen }, provide) => provide(virtualScreen ? { DISPLAY: virtualScreen.DISPLAY } : {}),
})

test.use({ headless: false, platform: 'linux' })

test('what is said while a key is really held stands in the window of another program', async ({
  virtualScreen,
  desktop,
  page,
  log,
}) => {
  test.skip(!virtualScreen, `Needs ${WANTED}.`)
  await desktop.signIn('owner')
  await desktop.dictation()
  await expect.poll(() => desktop.window('widget')).toMatchObject({ isVisible: true })
  await page.setContent('<title>Record system</title><textarea autofocus></textarea>')
  const goToRecord = () =>
    virtualScreen?.act('search', '--sync', '--name', 'Record system', 'windowfocus', '--sync')

  goToRecord()
  virtualScreen?.act('keydown', RIGHT_CONTROL)
  await expect.poll(async () => JSON.stringify(await log('kind=socket'))).toMatch(/referral letter/i)
  goToRecord() // a window of the application may have come to the front late
  virtualScreen?.act('keyup', RIGHT_CONTROL)
  await expect(page.getByRole('textbox')).toHaveValue(/^Referral letter\b.*\.$/)
})
