import { listenToSpeech } from '../call-sound.ts'
import { expect, test } from './fixtures.ts'

test('a call in another application is offered, heard with the clinician, and ends its session', async ({
  desktop,
}) => {
  const main = await desktop.signIn('owner')
  const voices = listenToSpeech(main)
  await expect(main.getByRole('link', { name: 'Calendar' })).toBeVisible()
  const widget = await desktop.widget()
  await desktop.call('calls.begin', 'Zoom')
  await widget.getByRole('button', { name: 'Start session' }).click()
  await expect.poll(voices).toEqual(['clinician', 'patient'])
  await desktop.call('calls.end')
  await expect(main).toHaveURL(/#\/visits\/\d+$/)
})
