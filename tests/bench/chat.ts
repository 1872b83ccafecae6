import { frameWorkWhile, markFrames, summarizeFrames } from './support/frame-work.ts'
import { closeBrowser, openPage, serveProduct } from './support/product.ts'

// A chat of 300 messages is opened, and an answer of 60,000 characters with ten charts arrives in it, word by word.
// Beside it the same text, shown plain as it arrives. Counted is what the page's thread works for a frame.

const CHAT_ID = 1
const MESSAGES = 300
/** 200 words a second. */
const WORD_MS = 5
/** The local assistant writes a long answer in pieces of so many words. */
const PIECE_WORDS = 5
const LONGEST_FRAME_MS = 50

/** Runs in the page. Looked at with every frame, as a locator would, it would cost frames itself. */
async function waitUntilWritten() {
  while (document.querySelector('[data-slot=streaming-loader]')) {
    await new Promise((resolve) => setTimeout(resolve, 500))
  }
}

const { world, close } = await serveProduct()
world.reset('many')
world.settings.pace_ms = WORD_MS * PIECE_WORDS

const page = await openPage(`${world.origin}/visits`, 'solo')
await markFrames(page)
const opened = await frameWorkWhile(page, async () => {
  await page.goto(`${world.origin}/chat?chatId=${CHAT_ID}`)
  await page
    .locator('[data-slot=thread-turn]')
    .nth(MESSAGES / 2 - 1)
    .waitFor()
})

const streamed = await frameWorkWhile(page, async () => {
  await page.getByRole('textbox').last().fill('Tell me everything #long #charts')
  await page.keyboard.press('Enter')
  await page.locator('[data-slot=streaming-loader]').waitFor()
  await page.evaluate(waitUntilWritten)
})
const text =
  world
    .collection('chat_messages')
    .filter(({ chat_id }) => chat_id === CHAT_ID)
    .at(-1)?.content ?? ''

await page.goto('about:blank')
const plain = await frameWorkWhile(page, () =>
  page.evaluate(
    async ({ words, wordMs }) => {
      const shown = document.createElement('pre')
      shown.style.whiteSpace = 'pre-wrap'
      document.body.append(shown)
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
console.log(`A chat of ${MESSAGES} messages opens, with the page around it`)
print('', opened.frames)
console.log(`An answer of ${text.length} characters arrives in it`)
const longest = print('as an answer', streamed.frames)
const longestPlain = print('as plain text', plain.frames)
// A machine that is busy with something else holds up plain text, too.
if (!(longest <= Math.max(LONGEST_FRAME_MS, longestPlain))) {
  throw new Error('An answer that arrives holds up the page')
}
