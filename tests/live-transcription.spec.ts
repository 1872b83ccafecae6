import { expect, test } from './fixtures.ts'
import { recordingPageIsReady, serveRecordingPage } from './recording-page/serve.ts'

test('what the microphone hears comes back as turns', async ({ page }) => {
  const { address, close, giveToken, world } = await serveRecordingPage()
  world.settings.timings['spoken-word'] = 40
  await page.goto(address)
  await recordingPageIsReady(page)
  const turns = await page.evaluate(async (token) => {
    const { record, transcriptionEngine } = recordingPage
    const turns: string[] = []
    const spoken = new Promise<void>((resolve) => {
      transcriptionEngine.on('turn', ({ kind, speaker, text }) => {
        if (kind === 'final') turns.push(`${speaker}: ${text}`)
        if (turns.length === 2) resolve()
      })
    })
    record(token)
    await spoken
    await transcriptionEngine.stop()
    return turns
  }, giveToken())
  await close()
  expect(turns.slice(0, 2)).toEqual([
    'speaker-1: Good morning, come on in and have a seat. Could you confirm your name for me before we start?',
    "speaker-2: Good morning. It's Helen Marsh.",
  ])
})
