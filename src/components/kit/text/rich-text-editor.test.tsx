/*
 * Drives RichTextEditor in a real browser with keys, clicks and clipboard events, and checks the
 * HTML that comes out. The editor takes its text as value and hands each change to onChange as an
 * edit, a function from the newest text to the next one. The tests therefore keep the newest text
 * themselves and apply edits to it, through useText or a variable of their own. That lets them
 * change the text elsewhere, before or after the editor is told.
 */
import { useRef, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { composeWord } from '@/testing/compose-word'
import { RichTextEditor } from './rich-text-editor'
// Loaded here, so that the first test doesn't spend its time on it.
import './rich-text-surface'
import type { TextEdit } from './rich-text-surface'
import '../foundations/theme.css'

/** Enough where others only add lines. */
const merge = (before: string, mine: string, theirs: string) => ({
  text: theirs.replace(before, mine),
  isDisputed: false,
})

/**
 * One spy for the whole file. Its calls pile up from test to test unless start or the test itself
 * clears them.
 */
const reported = vi.fn<(html: string) => void>()

/**
 * Keeps the text twice: newest is up to date at once, value follows with the next render. Edits
 * are applied to newest, so that two of them before a render build on each other.
 */
function useText(html: string) {
  const [value, draw] = useState(html)
  const newest = useRef(html)
  function write(edit: TextEdit) {
    newest.current = edit(newest.current)
    draw(newest.current)
  }
  /** As in the product, the text is there a little before it is drawn. */
  function changeElsewhere(edit: TextEdit) {
    newest.current = edit(newest.current)
    // Reads the text when the timer fires, so letters typed in the meantime are drawn as well.
    setTimeout(() => draw(newest.current))
  }
  function change(edit: TextEdit) {
    write(edit)
    reported(newest.current)
  }
  return { value, write, change, changeElsewhere }
}

/**
 * Revert goes through write and not through change: the editor gets a new value from outside, and
 * nothing is reported for it.
 */
function Note({ html }: { html: string }) {
  const { value, write, change } = useText(html)
  return (
    <>
      <RichTextEditor aria-label="Note" value={value} merge={merge} onChange={change} />
      <button type="button" onClick={() => write(() => html)}>
        Revert
      </button>
    </>
  )
}

const text = page.getByRole('textbox', { name: 'Note' })
const button = (name: string) => page.getByRole('button', { name, exact: true })

/**
 * Waits for the text box, because the tests go on to read its element directly.
 */
async function start(html: string) {
  reported.mockClear()
  await render(<Note html={html} />)
  await expect.element(text).toBeVisible()
}

test('figures stay apart that only a line break of the HTML parts', async () => {
  await start('<p><b>120</b>\n<i>5 mg</i></p>')
  // Without the blank made from the line break this would read "1205 mg".
  expect(text.element().textContent).toBe('120 5 mg')
})

test('code that is struck out or has raised figures keeps them', async () => {
  await start('<p><s><code>40 mg</code></s> <code>10<sup>9</sup>/L</code></p>')
  // The editor's stock code mark admits no other mark beside it, which would lose the strike and
  // the raised figure.
  const looks = [...text.element().querySelectorAll('s, sup')]
  expect(looks.map(({ textContent }) => textContent)).toEqual(['40 mg', '9'])
})

test('only edits of the user are reported', async () => {
  // Neither the loose text nor the missing paragraph is how the editor itself writes it.
  await start('Stable. <b>Return</b> in May<ul><li>Rest</li></ul>')
  await page.getByText('Stable.').click()
  // The HTML is put in order on loading, but that and a mere click are no edits.
  expect(reported).not.toHaveBeenCalled()

  // Were the cursor moved by the caller's echo of the first letter, the others would stand elsewhere.
  await userEvent.keyboard('(Ada)')
  await expect.element(text).toHaveTextContent('(Ada)')
  expect(reported).toHaveBeenCalledTimes('(Ada)'.length)

  reported.mockClear()
  await button('Revert').click()
  await expect.element(text).not.toHaveTextContent('(Ada)')
  expect(reported).not.toHaveBeenCalled()

  await text.click()
  await userEvent.keyboard('!')
  // A single call shows that the revert isn't reported late, along with the next letter.
  expect(reported).toHaveBeenCalledOnce()
})

test('what changes elsewhere leaves the cursor at its word, and is not taken back with it', async () => {
  let newest = ''
  const note = (value: string) => {
    newest = value
    // Stores the result and reports it in one go, so the next edit starts from what was reported.
    const change = (edit: TextEdit) => reported((newest = edit(newest)))
    return <RichTextEditor aria-label="Note" value={value} onChange={change} merge={merge} />
  }
  // The word stands in the second item; more adds text before it and behind it, and a further
  // paragraph at the end.
  const written = (dose: string, word: string, more = '') =>
    `<p>${dose}</p><ul><li><p>Rest${more}</p></li><li><p>${word}</p></li></ul><p>Bye${more}</p>${more && `<p>${more}</p>`}`
  const { rerender } = await render(note(written('50 mg', 'Walks')))
  await page.getByText('Walks').click()
  await userEvent.keyboard('{End}!')
  await expect.element(text).toHaveTextContent('Walks!')
  // The lines around the cursor change while its own item stays the same, so the next letter has
  // to land right behind "Walks!".
  await rerender(note(written('100 mg', 'Walks!', ', now')))
  await userEvent.keyboard('?')
  expect(reported).toHaveBeenLastCalledWith(written('100 mg', 'Walks!?', ', now'))
  // Letters that a busy machine types slowly are taken back one by one.
  await userEvent.keyboard('{Control>}zz{/Control}')
  // Both typed signs are gone, but the 100 mg and the added words from elsewhere remain.
  expect(reported).toHaveBeenLastCalledWith(written('100 mg', 'Walks', ', now'))
})

/**
 * The 2 stands between two blanks; were it put back without them, the line would read as 250 mg.
 */
const DOSE = '<p>Take 2 50 mg</p>'

// In the first case the line is the same elsewhere and has only moved down, so the figure returns
// to it. In the second the line itself was rewritten, and taking back must not touch it.
test.each([
  [
    'a figure that is deleted stands apart again',
    `<p>Allergic</p>${DOSE.replace('2', '')}`,
    `<p>Allergic</p>${DOSE}`,
  ],
  ['a line that was changed elsewhere stays as it is there', '<p>Take 150 mg</p>', '<p>Take 150 mg</p>'],
])('once it is taken back after a change elsewhere, %s', async (_, elsewhere, result) => {
  let newest = ''
  const note = (value: string) => {
    newest = value
    const change = (edit: TextEdit) => (newest = edit(newest))
    return <RichTextEditor aria-label="Note" value={value} onChange={change} merge={merge} />
  }
  const { rerender } = await render(note(DOSE))
  await page.getByText('Take').click()
  // Six steps back from the end pass " 50 mg" and stop right behind the 2, which is then deleted.
  // Both blanks stay.
  await userEvent.keyboard(`{End}${'{ArrowLeft}'.repeat(6)}{Backspace}`)
  await expect.poll(() => newest).toBe('<p>Take  50 mg</p>')
  await rerender(note(elsewhere))
  await userEvent.keyboard('{Control>}z{/Control}')
  expect(newest).toBe(result)
})

test('an edit leaves what another device has added and nothing has drawn yet', async () => {
  let newest = '<p>Home</p>'
  const change = (edit: TextEdit) => (newest = edit(newest))
  await render(<RichTextEditor aria-label="Note" value={newest} onChange={change} merge={merge} />)
  await text.click()
  await userEvent.keyboard('{End}!')
  // Changed without a render: the editor still shows the old text, and only the edit it hands over
  // meets the new line.
  newest = `<p>5 mg</p>${newest}`
  await userEvent.keyboard('?')
  expect(newest).toBe('<p>5 mg</p><p>Home!?</p>')
})

/** Another device adds a line above and one below, soon after the first letter is typed here. */
function SharedNote({ html }: { html: string }) {
  const { value, change, changeElsewhere } = useText(html)
  function changed(edit: TextEdit) {
    change(edit)
    // Runs after each change, but the check for "Bye" lets the lines be added just once.
    changeElsewhere((newest) => (newest.includes('Bye') ? newest : `<p>5 mg</p>${newest}<p>Bye</p>`))
  }
  return <RichTextEditor aria-label="Note" value={value} onChange={changed} merge={merge} />
}

// Each word lists its stages; the last one is what stays in the text, as 日本 does after に and にほ.
test.each([
  { what: 'a word', html: '<p>Home</p>', word: ['D', 'Di', 'Diz'], after: '<p>HomeDiz!</p>' },
  {
    what: 'an item',
    html: '<ul><li>Home</li></ul>',
    word: ['D', 'Di', 'Diz'],
    after: '<ul><li><p>HomeDiz!</p></li></ul>',
  },
  { what: 'the first word', html: '', word: ['に', 'にほ', '日本'], after: '<p>日本!</p>' },
  { what: 'a blank', html: '<p>Home</p>', word: [' '], after: '<p>Home !</p>' },
])('$what stands once, with the cursor behind it, when another device adds lines', async (typed) => {
  await render(<SharedNote html={typed.html} />)
  await text.click()
  await userEvent.keyboard('{Control>}{End}{/Control}')
  // Words with several stages are composed, as with an input method; the single blank is an
  // ordinary key.
  if (typed.word.length > 1) await composeWord(...typed.word)
  else await userEvent.keyboard(typed.word.join(''))
  // The other device's lines must have been drawn before the last sign is typed, or the cursor
  // would not be put to the test.
  await expect.element(text).toHaveTextContent('Bye')
  await userEvent.keyboard('!')
  await expect.poll(() => reported.mock.lastCall).toEqual([`<p>5 mg</p>${typed.after}<p>Bye</p>`])
})

test('signs and numbers that are typed stay as they are', async () => {
  await start('')
  await text.click()
  // Beginnings that Markdown shortcuts could turn into quotes, lists, headings or italics, which
  // would swallow the sign or the number.
  const lines = [
    '> 5 years of pain',
    '+ Murphy sign',
    '- rebound',
    '3. Call on Monday',
    '# 2 pillows',
    'cyst *3*',
  ]
  await userEvent.keyboard(lines.join('{Enter}'))
  // The sign > is escaped in the HTML that is reported; the other lines come out as typed.
  const paragraphs = lines.map((line) => `<p>${line.replace('>', '&gt;')}</p>`)
  expect(reported).toHaveBeenLastCalledWith(paragraphs.join(''))

  // Real lists can still be typed. The second Enter, on an empty item, leaves the first list
  // before the next one begins.
  await userEvent.keyboard('{Enter}- Rest{Enter}{Enter}1. Water')
  const lists = '<ul><li><p>Rest</p></li></ul><ol><li><p>Water</p></li></ol>'
  expect(reported).toHaveBeenLastCalledWith(paragraphs.join('') + lists)
})

test('a line between the items of a list leaves their numbers, and goes without a trace', async () => {
  await start('<ol><li>Rest</li><li>Iron</li><li>Zinc</li></ol>')
  await page.getByText('Iron').click()
  // The first Enter adds an item, the second lifts the empty item out and so splits the list. Zinc
  // has to remain number 3, hence the start of the lower part.
  await userEvent.keyboard('{End}{Enter}{Enter}+')
  // The upper part lacks its closing tag, so that the two strings joined give the undivided list.
  const [upper, lower] = ['<ol><li><p>Rest</p></li><li><p>Iron</p></li>', '<li><p>Zinc</p></li></ol>']
  expect(reported).toHaveBeenLastCalledWith(`${upper}</ol><p>+</p><ol start="3">${lower}`)
  // The first Backspace deletes the sign, the second the empty line, and the halves become one
  // list again.
  await userEvent.keyboard('{Backspace}{Backspace}')
  expect(reported).toHaveBeenLastCalledWith(upper + lower)
})

// Here the lists were apart from the beginning. Joined into one, the second year would turn from
// 2000 into 1999.
test('years stay at their lines when one between them is deleted again', async () => {
  const years =
    '<ol start="1998"><li><p>Appendectomy</p></li></ol><ol start="2000"><li><p>Cholecystectomy</p></li></ol>'
  await start(years)
  await page.getByText('Appendectomy').click()
  await userEvent.keyboard('{End}{Enter}{Enter}+{Backspace}{Backspace}')
  expect(reported).toHaveBeenLastCalledWith(years)
})

test('what is taken back brings the numbers of then', async () => {
  const lists = '<ol><li><p>Rest</p></li></ol><ol start="3"><li><p>Iron</p></li></ol>'
  await start(lists)
  await page.getByText('Rest').click()
  await button('Ordered list').click()
  // The lower list keeps its 3 although nothing is numbered above it any more.
  expect(reported).toHaveBeenLastCalledWith('<p>Rest</p><ol start="3"><li><p>Iron</p></li></ol>')
  await userEvent.keyboard('{Control>}z{/Control}')
  expect(reported).toHaveBeenLastCalledWith(lists)
})

test('items that are copied from the middle of a list keep their numbers', async () => {
  await start('<ol start="1998"><li>Appendectomy</li><li>Asthma</li><li>Gout</li></ol>')
  await page.getByText('Asthma').click()
  // Selects from the start of Asthma to the end of Gout, leaving out the first item.
  await userEvent.keyboard('{Home}{Shift>}{ArrowDown}{End}{/Shift}')
  const clipboardData = new DataTransfer()
  text.element().dispatchEvent(new ClipboardEvent('copy', { clipboardData, bubbles: true, cancelable: true }))
  // Asthma is the second item, at index 1, so the copied list begins with 1998 + 1.
  expect(clipboardData.getData('text/html')).toContain('<ol start="1999"')
})

/**
 * Without HTML the type is left out altogether, as when plain text is copied. The event is handled
 * during the dispatch, so the result can be checked right after it.
 */
function paste(html: string, plain = '') {
  const clipboardData = new DataTransfer()
  if (html) clipboardData.setData('text/html', html)
  clipboardData.setData('text/plain', plain)
  const event = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true })
  text.element().dispatchEvent(event)
}

test.each([
  {
    rule: 'values that only their page parts',
    html: '<div><span>Potassium</span><span>3</span><s>3.5</s></div>',
    plain: 'Potassium\n3\n3.5',
    shown: '<p>Potassium<br>3<br><s>3.5</s></p>',
  },
  {
    rule: 'the columns of a printed table',
    html: '<span style="white-space: pre">Metformin          500 mg</span>',
    plain: 'Metformin          500 mg',
    shown: `<p>Metformin${'\u2002'.repeat(10)}500 mg</p>`,
  },
  {
    rule: 'columns without HTML',
    html: '',
    plain: 'Metformin\t\t500 mg   daily',
    shown: '<p>Metformin\u2003\u2003500 mg\u2002\u2002\u2002daily</p>',
  },
  {
    rule: 'a formatted list',
    html: '<ol start="1998"><li>Appendectomy</li></ol><p>Dose <s>10</s> <b>5 mg</b></p>',
    plain: 'Appendectomy\nDose 10 5 mg',
    shown: '<ol start="1998"><li><p>Appendectomy</p></li></ol><p>Dose <s>10</s> <strong>5 mg</strong></p>',
  },
  {
    rule: 'names that begin like the items of a list',
    html: '',
    plain: 'C. difficile\nD. Jones',
    shown: '<p>C. difficile</p><p>D. Jones</p>',
  },
  {
    rule: 'sentences without a blank between them, which name no site',
    html: '',
    plain: 'No pain.No fever. See www.example.org',
    shown:
      '<p>No pain.No fever. See <a target="_blank" rel="noopener noreferrer nofollow" href="http://www.example.org">www.example.org</a></p>',
  },
])('pasted text keeps $rule', async ({ html, plain, shown }) => {
  await start('')
  await text.click()
  paste(html, plain)
  expect(reported).toHaveBeenLastCalledWith(shown)
})

test('a table or list is pasted and read as lines', async () => {
  const table =
    '<table><tr><td>Metformin</td><td>500</td></tr><tr><td>Lisinopril</td><td>10</td></tr></table>'
  const lines = '<p>Metformin · 500</p><p>Lisinopril · 10</p>'
  await start(table)
  // The table is turned into lines when it comes as the value too, not only when it is pasted.
  expect(text.element().innerHTML).toBe(lines)

  await text.click()
  await userEvent.keyboard('{Control>}a{/Control}')
  paste(`<meta charset="utf-8">${table}`)
  await userEvent.keyboard('!')
  // The pattern finds the last closing tag and puts the sign in front of it: the cursor stands
  // behind the 10.
  expect(reported).toHaveBeenLastCalledWith(lines.replace(/<.p>$/, '!$&'))

  // The words that were there keep a line of their own: "105 mg" would be another dose.
  await userEvent.keyboard('{Control>}a{/Control}5 mg')
  // Within 50 ms of what was typed, the editor puts the caret back where it had been.
  const goToStart = async () => {
    await userEvent.keyboard('{Home}')
    // Position 1 is the start of the text in the first paragraph; 0 lies before the paragraph
    // itself.
    return Reflect.get(text.element(), 'editor').state.selection.from
  }
  await expect.poll(goToStart).toBe(1)
  paste(`<meta charset="utf-8">${table}`)
  expect(reported).toHaveBeenLastCalledWith(`${lines}<p>5 mg</p>`)

  // Nor does the first item of a list lose its number.
  await userEvent.keyboard('{Control>}a{/Control}Iron 10')
  // The caret stands behind "Iron 10", so the text before it, not behind it, has to be kept apart
  // from what is pasted.
  paste('<ol start="3"><li>5 mg</li><li>6 mg</li></ol>')
  expect(reported).toHaveBeenLastCalledWith(
    '<p>Iron 10</p><ol start="3"><li><p>5 mg</p></li><li><p>6 mg</p></li></ol>',
  )
})

const link = '<p>See the <a href="https://old.example">new guideline</a></p>'

// A new address replaces the old one, a script address is refused and leaves the old one, and an
// empty address removes the link but not its words.
test.each([
  { address: 'https://new.example', hrefs: ['https://new.example'] },
  { address: 'javascript:alert(1)', hrefs: ['https://old.example'] },
  { address: '', hrefs: [] },
])('giving the whole link at the cursor the address "$address"', async ({ address, hrefs }) => {
  await start(link)
  // Only places the cursor; nothing is selected, and yet the whole link has to change.
  await page.getByText('new guideline').click()
  await button('Insert link').click()
  const field = page.getByPlaceholder('Enter URL')
  await expect.element(field).toHaveValue('https://old.example')
  await field.fill(address)
  await userEvent.keyboard('{Enter}')
  await vi.waitFor(() => {
    const links = [...text.element().querySelectorAll('a')]
    expect(links.map((shown) => shown.getAttribute('href'))).toEqual(hrefs)
  })
  expect(text.element().textContent).toBe('See the new guideline')
})

// The new address is filled in but never confirmed, so Escape has something to throw away.
test('leaving the question for an address changes nothing and returns to the text', async () => {
  await start(link)
  await page.getByText('new guideline').click()
  await button('Insert link').click()
  await page.getByPlaceholder('Enter URL').fill('https://new.example')
  await userEvent.keyboard('{Escape}')
  await expect.element(text).toHaveFocus()
  expect(reported).not.toHaveBeenCalled()
})
