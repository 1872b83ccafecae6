import { frameWorkWhile, markFrames, summarizeFrames } from './support/frame-work.ts'
import { closeBrowser, openPage, serveProduct } from './support/product.ts'

// A chat of 300 messages is opened, and an answer of 60,000 characters with ten charts arrives in it, word by word.
// Beside it the same text, shown plain as it arrives. Counted is what the page's thread works for a frame.

const CHAT_ID = 1
const MESSAGES = 300
/** 200 words a second. */
const WORD_MS = 5
const LONGEST_FRAME_MS = 50

const { world, close } = await serveProduct()
world.reset('many')
world.settings.pace_ms = WORD_MS

const page = await openPage(`${world.origin}/visits`, 'solo')
await markFrames(page)
const opened = await frameWorkWhile(page, async () => {
  await page.goto(`${world.origin}/chat?chatId=${CHAT_ID}`)
  await page
    .locator('[data-slot=thread-turn]')
    .nth(MESSAGES / 2 - 1)
    .waitFor()
})

const answer = page.locator('[data-slot=assistant-message]').last()
const streamed = await frameWorkWhile(page, async () => {
  await page.getByRole('textbox').last().fill('Tell me everything #long #charts')
  await page.keyboard.press('Enter')
  await page.locator('[data-slot=streaming-loader]').waitFor()
  await page.locator('[data-slot=streaming-loader]').waitFor({ state: 'hidden', timeout: 600_000 })
})
const text = await answer.innerText()

const plain = await frameWorkWhile(page, () =>
  page.evaluate(
    async ({ words, wordMs }) => {
      const shown = document.createElement('pre')
      shown.style.whiteSpace = 'pre-wrap'
      document.body.replaceChildren(shown)
      const start = performance.now()
      for (let count = 0; count < words.length;) {
        await new Promise(requestAnimationFrame)
        const next = Math.min(words.length, Math.ceil((performance.now() - start) / wordMs))
        shown.append(words.slice(count, next).join(''))
        count = next
      }
    },
    { words: text.split(/(?<=\s)/), wordMs: WORD_MS },
  ),
)
await closeBrowser(page)
await close()

const print = (name: string, frames: Parameters<typeof summarizeFrames>[0]) => {
  const { longest, mean } = summarizeFrames(frames)
  console.log(
    `  ${name.padEnd(16)}${mean.toFixed(1)} ms a frame on average, at most ${longest.toFixed(0)} ms`,
  )
  return longest
}
const opening = opened.frames.reduce((sum, { ms }) => sum + ms, 0)
console.log(`A chat of ${MESSAGES} messages opens with ${opening.toFixed(0)} ms of work`)
console.log(`An answer of ${text.length} characters arrives in it`)
const longest = print('as an answer', streamed.frames)
print('as plain text', plain.frames)
if (!(longest <= LONGEST_FRAME_MS)) throw new Error('An answer that arrives holds up the page')
