import { expect, onTestFinished, test } from 'vitest'
import { openPdf } from '@/utils/files/open-pdf'
import { renderNotePdf } from './render-pdf'

const visit = { name: 'Check-up', startDate: '2026-03-05T15:07:00Z', patient: null }

test('letters of all scripts are drawn whole and at their places, and copied as they were typed', async () => {
  const arabic = 'لا حمى منذ ثلاثة أيام'
  const body = `<p>${arabic}</p><p>প্রতিদিন রোগীর</p><p>កៅ</p><p>10<sup>9</sup></p><p>אחד <s>mg</s></p>`
  const pdf = await renderNotePdf({ body, sections: [], templateName: null, visit })
  const [items = []] = await textsOfPages(pdf)
  const read = items.map((item) => ('str' in item ? item.str.normalize('NFKC').replace('\u200B', '') : ''))
  expect(read).toEqual(expect.arrayContaining([...arabic.split(' '), 'េកៅ']))
  const hebrew = items.find((item) => 'str' in item && item.str.includes('אחד'))
  expect(hebrew && 'transform' in hebrew && hebrew.transform[4], 'stands on the right').toBeGreaterThan(400)

  const commands = await drawingOf(pdf)
  const copied = commands.matchAll(/ActualText <feff(\w+)>/g)
  const lettersOf = (hex: string) =>
    hex.replaceAll(/\w{4}/g, (code) => String.fromCharCode(parseInt(code, 16)))
  expect(Array.from(copied, ([, hex = '']) => lettersOf(hex))).toEqual(
    expect.arrayContaining(['প্রতিদিন', 'রোগীর', 'កៅ', '^9']),
  )
  expect(commands, 'the signs below a letter').toMatch(/-\d+(\.\d+)? Ts/)
})

test('no page ends with a heading', async () => {
  const sections = Array.from({ length: 150 }, (_, id) => {
    const lines = `<p>Slept well.${'<br>Ate well.'.repeat(2 + (id % 9))}</p>`
    return { id, name: '# Today', content: id % 3 ? lines : `<h4># Night</h4>${lines}`, sortOrder: id }
  })
  const pages = await textsOfPages(await renderNotePdf({ body: null, sections, templateName: null, visit }))
  const lastLines = pages.map((items) =>
    items.map((item) => ('str' in item ? item.str : '')).findLast(Boolean),
  )
  expect(lastLines.length).toBeGreaterThan(20)
  expect(lastLines.filter((line) => line?.startsWith('#'))).toEqual([])
})

async function textsOfPages(pdf: Blob) {
  const closing = new AbortController()
  onTestFinished(() => closing.abort())
  const file = await openPdf(pdf, closing.signal)
  const pages = Array.from({ length: file.numPages }, async (_, index) => file.getPage(index + 1))
  return Promise.all(pages.map(async (page) => (await (await page).getTextContent()).items))
}

/** The commands that draw the only page. */
async function drawingOf(pdf: Blob): Promise<string> {
  const text = new TextDecoder('latin1').decode(await pdf.arrayBuffer())
  const starts = Array.from(
    text.matchAll(/\/FlateDecode\s*>>\s*stream\r?\n/g),
    ({ index, 0: { length } }) => index + length,
  )
  const parts = starts.map((start) => {
    const packed = pdf.slice(start, text.indexOf('\nendstream', start))
    return new Response(packed.stream().pipeThrough(new DecompressionStream('deflate')))
      .text()
      .catch(() => '')
  })
  return (await Promise.all(parts)).find((part) => part.includes(' TJ')) ?? ''
}
