/*
 * Plays one in-person session from its start to the saved note, with the speech reader from the
 * local folder set on services.world before the session begins.
 */
import { loadSpeechReader } from '../local/outside/own-words/speech-reader.ts'
import { expect, test } from './fixtures.ts'

test('what people say appears while they speak, and stands in the note', async ({
  page,
  services,
  signIn,
}) => {
  services.world.speechReader = await loadSpeechReader()
  await signIn('owner')
  await page.goto('/visits')
  await page.getByRole('button', { name: 'Start session' }).click()
  await page.getByRole('menuitem', { name: 'In-person' }).click()
  await page.getByRole('button', { name: 'Show transcription' }).click()
  const transcript = page.getByRole('log', { name: 'Transcript' })
  // Each phrase is awaited while the session is still running; End session is pressed only after
  // the third has shown, so the transcript cannot be filled in afterwards.
  for (const words of [
    'headache for three weeks',
    'allergic to penicillin',
    'Please come back in two weeks.',
  ])
    await expect(transcript).toContainText(words)

  await page.getByRole('button', { name: 'End session' }).click()
  await page.getByRole('button', { name: 'End and save' }).click()
  await expect(page.getByRole('heading', { name: 'Headache' })).toBeVisible()
  const note = page.getByRole('main')
  for (const words of ['They have had a headache for three weeks.', 'Blood pressure 140/90.'])
    await expect(note).toContainText(words)
})
