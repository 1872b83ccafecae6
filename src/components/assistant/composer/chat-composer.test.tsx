/*
 * Runs the message box in a real browser, with real key presses and a backend that is faked. The
 * helpers at the top set up the patients, the search and a small screen that holds the state which
 * the composer leaves to its parent. The tests then type, paste and send, and read the outcome
 * from the page, from the spy for sending or from the text object that lives outside the composer.
 * Since the search and the editor answer late, many steps wait for something visible before the
 * next key is pressed.
 */
import { startTransition, useState } from 'react'
import { createRoot } from 'react-dom/client'
import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { z } from 'zod'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { createComposerText, getComposerText, textToComposerDoc } from '@/services/assistant'
import { ChatComposer } from './chat-composer'
// Loaded here, so that the first composer doesn't wait for it.
import './composer-surface'
import type { ChatComposerProps } from './composer-props'

const patient = (id: number, firstName: string, lastName: string, isEnabled = true) => ({
  id,
  firstName,
  lastName,
  dateOfBirth: null,
  isEnabled,
})
/**
 * The names overlap on purpose. "ana" finds two patients; "jan" finds Jane and Janet, but Janet is
 * not enabled, which leaves Jane as the only match on offer.
 */
const PATIENTS = [
  patient(1, 'Ana', 'Ruiz'),
  patient(2, 'Ana', 'Ruiz Soto'),
  patient(3, 'Jane', 'Doe'),
  patient(4, 'Janet', 'Gone', false),
]

/** Answers like the backend's search by name. */
const searchSchema = z.object({ filter: z.object({ name: z.string() }).optional() })
const findByName = (query: unknown) => {
  // Without a filter the name is empty, and every patient contains the empty text.
  const { name = '' } = searchSchema.parse(query).filter ?? {}
  const data = PATIENTS.filter((found) =>
    `${found.firstName} ${found.lastName}`.toLowerCase().includes(name.toLowerCase()),
  )
  return { data, meta: { current_page: 1, last_page: 1, per_page: 8, total: data.length } }
}

const field = () => page.getByRole('textbox')
const send = () => page.getByRole('button', { name: 'Send' })

function paste(type: string, pasted: string) {
  const clipboardData = new DataTransfer()
  clipboardData.setData(type, pasted)
  // Must be cancelable, so that the editor can keep the browser from handling the paste as well.
  const event = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true })
  field().element().dispatchEvent(event)
}

beforeEach(() => {
  // Answers that an earlier test left in the cache would otherwise show up in the next one.
  queryClient.clear()
  // The usual answer; a test that needs another one calls this again.
  fakeBackend(({ query }) => findByName(query))
})

function renderComposer({ written = '', ...props }: Partial<ChatComposerProps> & { written?: string } = {}) {
  const onSend = vi.fn<ChatComposerProps['onSend']>()
  const text = createComposerText()
  // The text is filled before the first drawing, so the composer starts with it.
  text.set(textToComposerDoc(written))
  // Holds depth and evidence like a real screen. The props of the test come after these, and the
  // changed ones last, so they win.
  function Screen(changed: Partial<ChatComposerProps>) {
    const [depth, setDepth] = useState<ChatComposerProps['depth']>('quick')
    const [evidence, setEvidence] = useState(false)
    return (
      <div style={{ paddingTop: 400 }}>
        <ChatComposer
          text={text}
          placeholder="Ask"
          isStreaming={false}
          canMention
          autoFocus
          onSend={onSend}
          depth={depth}
          onDepthChange={setDepth}
          evidence={evidence}
          onEvidenceChange={setEvidence}
          {...props}
          {...changed}
        />
      </div>
    )
  }
  return render(<Screen />, inApp).then((screen) => ({
    onSend,
    text,
    // Each call passes just its own changes: what an earlier call changed falls back to the first
    // props unless it is given again.
    change: (changed: Partial<ChatComposerProps>) => screen.rerender(<Screen {...changed} />),
  }))
}

test.each([
  ['', 'what changed'],
  [' what', ' changed'],
])('an Enter before the search has answered inserts the only match before "%s"', async (before, after) => {
  // Replaced at once, because a promise runs its function while it is being created.
  let answer = () => {}
  const searched = new Promise<void>((resolve) => (answer = resolve))
  // Keeps the search open until the test calls for the answer, so that Enter is sure to come
  // first.
  fakeBackend(async ({ query }) => {
    await searched
    return findByName(query)
  })
  const { onSend } = await renderComposer()
  await field().click()
  await userEvent.keyboard('@jan{Enter}')
  await expect.element(page.getByText('Looking for patients…')).toBeVisible()
  // In the second case the clinician types on while the search runs, and these words must end up
  // behind the name.
  if (before) await userEvent.keyboard(before)
  answer()
  await expect.element(field()).toHaveTextContent(`Jane Doe${before}`)
  // The early Enter chose a patient, so it must not send the message too.
  expect(onSend).not.toHaveBeenCalled()

  // Both cases add up to "what changed". The plain text leaves the mention out, and the patient
  // travels as an id.
  await userEvent.keyboard(`${after}{Enter}`)
  expect(onSend).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({
      text: 'what changed',
      patientId: 3,
      textWithMention: '@Jane Doe what changed',
    }),
  )
})

test('the patient marked with an arrow is chosen, wherever the next answer lists them', async () => {
  await renderComposer()
  await field().click()
  await userEvent.keyboard('@ana')
  await expect.element(page.getByRole('option').nth(1)).toHaveTextContent('Ana Ruiz Soto')
  // The first option is marked to begin with, so one step down marks Ana Ruiz Soto.
  await userEvent.keyboard('{ArrowDown}')
  // The same two patients in reverse, which moves the marked one from second place to first.
  fakeBackend(({ query }) => {
    const found = findByName(query)
    return { ...found, data: found.data.toReversed() }
  })
  await queryClient.invalidateQueries()
  // The new order has to be on screen before Enter; otherwise the old list would be put to the
  // test.
  await expect.element(page.getByRole('option').first()).toHaveTextContent('Ana Ruiz Soto')
  // A mark kept by position would now choose Ana Ruiz.
  await userEvent.keyboard('{Enter}')
  await expect.element(field()).toHaveTextContent('Ana Ruiz Soto')
})

test('an "@" that names nobody does not keep an Enter', async () => {
  const { onSend } = await renderComposer()
  await field().click()
  await userEvent.keyboard('Please meet @ 5 pm{Enter}')
  // Polled, since the message may go out a moment after the key.
  await expect.poll(() => onSend.mock.calls[0]?.[0].text).toBe('Please meet @ 5 pm')
})

test('patients of one name are told apart by their date of birth', async () => {
  // Same name, different id and birthday; the year in the option is what tells them apart.
  const born = (id: number, dateOfBirth: string) => ({ ...patient(id, 'Ana', 'Abbott'), dateOfBirth })
  const data = [born(8, '1940-03-02'), born(9, '1989-07-14')]
  fakeBackend(() => ({ data, meta: { current_page: 1, last_page: 1, per_page: 8, total: 2 } }))
  await renderComposer()
  await field().click()
  await userEvent.keyboard('@ana abbott')
  await expect.element(page.getByRole('option', { name: /Ana Abbott.*1940/ })).toBeVisible()
  await expect.element(page.getByRole('option', { name: /Ana Abbott.*1989/ })).toBeVisible()
})

test('patients are chosen with the keys, and one message names one of them', async () => {
  await renderComposer()
  await field().click()
  await userEvent.keyboard('@ana')
  await expect.element(page.getByRole('option', { name: 'Ana Ruiz Soto' })).toBeVisible()
  await expect.element(page.getByRole('option', { name: 'Jane Doe' })).not.toBeInTheDocument()
  // Up from the first option wraps round to the last, which is Ana Ruiz Soto.
  await userEvent.keyboard('{ArrowUp}{Enter}')
  await expect.element(field()).toHaveTextContent('Ana Ruiz Soto')

  // With one patient already named, a second "@" brings an explanation, and the menu below offers
  // no patient either.
  await userEvent.keyboard('and @')
  await expect.element(page.getByText(/^One patient per message/)).toBeVisible()
  await page.getByRole('button', { name: 'Add context' }).click()
  await expect.element(page.getByRole('menuitemcheckbox', { name: 'Think' })).toBeVisible()
  await expect.element(page.getByRole('menuitem', { name: 'Add patient' })).not.toBeInTheDocument()
})

test('words after an unknown name are a sentence, which Enter sends', async () => {
  const { onSend } = await renderComposer()
  await field().click()
  await userEvent.keyboard('@nobody at')
  // Both headings are gone once a further word follows a name that nobody has, so Enter belongs to
  // the message again.
  await expect.element(page.getByText('Search patients')).not.toBeInTheDocument()
  await expect.element(page.getByText('Your patients')).not.toBeInTheDocument()
  await userEvent.keyboard(' all{Enter}')
  expect(onSend).toHaveBeenCalledWith(expect.objectContaining({ text: '@nobody at all', patientId: null }))
})

test('a message that comes back stands before what is being typed, with its patient', async () => {
  const { onSend, text } = await renderComposer()
  await field().click()
  await userEvent.keyboard('@jane')
  await page.getByRole('option', { name: 'Jane Doe' }).click()
  await userEvent.keyboard('labs{Enter}')
  // Waits until the sent message has left the field, so that the next words begin an empty one.
  await expect.element(field()).toHaveTextContent(/^$/)
  await userEvent.keyboard('and th')
  text.putBefore(onSend.mock.calls[0]?.[0].document)
  // The text content of the page has no line breaks, so "labs" and "and" touch here. The last
  // check shows the break between them.
  await expect.element(field()).toHaveTextContent('Jane Doe labsand th')
  // Typing on shows that the caret kept its place behind the newer words.
  await userEvent.keyboard('en')
  expect(getComposerText(text.get() ?? {})).toEqual({ patientId: 3, text: '@Jane Doe labs\nand then' })
})

// The same note as plain text with mixed line ends and as HTML. The "<" and the "*" must come
// through as typed.
test.each([
  ['text/plain', 'BP 120/80\r\nPulse 70\n\nK+ < 3.5 *'],
  ['text/html', '<p>BP 120/80</p><div>Pulse 70</div><p><br></p><p>K+ &lt; 3.5 *</p>'],
])('lines that are pasted as %s stay lines', async (type, pasted) => {
  const { onSend } = await renderComposer()
  await field().click()
  paste(type, pasted)
  await userEvent.keyboard('{Enter}')
  // Runs of line breaks are folded into one, so the check is about lines and not about the blank
  // ones between them.
  expect(onSend.mock.calls[0]?.[0].text.replace(/\n+/g, '\n')).toBe('BP 120/80\nPulse 70\nK+ < 3.5 *')
})

test('a table that is pasted between words joins none of them', async () => {
  const { onSend } = await renderComposer({ written: 'Give 5 mg' })
  await field().click()
  // The editor hears of the caret a moment later, and may put it back while it takes the focus.
  const goToDose = async () => {
    // End makes each try start from the same place, and four steps left pass over "5 mg".
    await userEvent.keyboard('{End}{ArrowLeft}{ArrowLeft}{ArrowLeft}{ArrowLeft}')
    return Reflect.get(field().element(), 'editor').state.selection.from
  }
  // The keys are pressed again until the caret is there. "Give " has 5 characters, and the
  // paragraph's own start takes one position, which makes 6.
  await expect.poll(goToDose).toBe('Give '.length + 1)
  paste('text/html', '<table><tr><td>Iron</td><td>2</td></tr><tr><td>Zinc</td><td>10</td></tr></table>')
  await userEvent.keyboard('{Enter}')
  // Each row becomes a line with its cells joined by a dot, and the words on both sides get lines
  // of their own.
  expect(onSend.mock.calls[0]?.[0].text).toBe('Give \nIron · 2\nZinc · 10\n5 mg')
})

test('a pasted text keeps its numbers, and what was struck out in it', async () => {
  const { onSend } = await renderComposer()
  await field().click()
  paste('text/html', '<ol start="1998"><li>Appendectomy</li></ol><ul><li><p><s>10 mg</s> 5 mg</p></li></ul>')
  await userEvent.keyboard('{Enter}')
  // The list keeps its first number, 1998, and the struck dose stays marked, so that it cannot be
  // read as a current one.
  expect(onSend.mock.calls[0]?.[0].text).toBe('1998. Appendectomy\n- ~~10 mg~~ 5 mg')
})

test('a pasted patient stands beside no other one', async () => {
  const { onSend } = await renderComposer()
  await field().click()
  await userEvent.keyboard('@jane{Enter}')
  await expect.element(field()).toHaveTextContent('Jane Doe')
  // The markup of a mention, as the editor would read it from a copied message.
  paste('text/html', '<span data-type="mention" data-id="1" data-label="Ana Ruiz"></span>')
  await userEvent.keyboard('{Enter}')
  // The pasted name becomes plain text, and the message remains about patient 3.
  expect(onSend).toHaveBeenCalledWith(
    expect.objectContaining({ text: '@Ana Ruiz', patientId: 3, textWithMention: '@Jane Doe @Ana Ruiz' }),
  )
})

test('a message may have 60,000 characters and no more', async () => {
  // The heart is one character but two units of a JavaScript string. The length is 60,000 while
  // the counter says 59,999, so characters are what is counted.
  const { change } = await renderComposer({ written: `${'a'.repeat(59_998)}🫀` })
  await expect.element(page.getByText('59,999 / 60,000 characters')).toBeVisible()
  await field().click()
  await userEvent.keyboard('b')
  await expect.element(page.getByText('60,000 / 60,000 characters')).toBeVisible()
  await expect.element(send()).toBeEnabled()
  // One more than the limit turns sending off and shows the alert.
  await userEvent.keyboard('c')
  await expect.element(send()).toBeDisabled()
  await expect.element(page.getByRole('alert')).toHaveTextContent('Shorten it to 60,000 characters or fewer.')
  // A text that is too long must not take away the button that stops a running answer.
  await change({ isStreaming: true })
  await expect.element(page.getByRole('button', { name: 'Stop' })).toBeVisible()
})

test('files that are not ready hold a message back, but not one for another patient', async () => {
  const { change } = await renderComposer({ written: 'see', sendHold: 'uploading' })
  await expect.element(send()).toBeDisabled()
  // The reason is swapped, since a failed upload asks for an explanation that a running one does
  // not.
  await change({ sendHold: 'failed' })
  await expect.element(page.getByText(/^A file didn't upload/)).toBeVisible()
  await field().click()
  await userEvent.keyboard(' @jane')
  // Naming Jane makes the message one for another patient, so the files no longer hold it back and
  // the notice goes.
  await page.getByRole('option', { name: 'Jane Doe' }).click()
  await expect.element(send()).toBeEnabled()
  await expect.element(page.getByText(/^A file didn't upload/)).not.toBeInTheDocument()
})

test('a summary is written before what stands there, until the clinician takes over', async () => {
  const onTakeOver = vi.fn<() => void>()
  const writing = { status: 'waiting', text: '' } as const
  const { change, text } = await renderComposer({ onTakeOver, writing })
  await expect.element(page.getByText('Writing the summary…')).toBeVisible()
  // Put in from outside while the summary is awaited, like a draft that was there already.
  text.set(textToComposerDoc('And her knee?'))
  await change({ writing: { status: 'writing', text: 'Seen\ntoday' } })
  // The summary goes in front of the draft. Its line breaks are missing here because the page's
  // text content leaves them out.
  await expect.element(field()).toHaveTextContent('SeentodayAnd her knee?')
  await expect.element(send()).toBeDisabled()
  // Neither the text from outside nor the summary itself counts as the clinician taking over.
  expect(onTakeOver).not.toHaveBeenCalled()
  await field().click()
  // Goes to the very end of the text first, so the typed mark follows the draft and not the
  // summary.
  await userEvent.keyboard('{Control>}{End}{/Control}!')
  expect(onTakeOver).toHaveBeenCalled()
  await change({ writing: null })
  // When the writing ends, the summary stays as ordinary text, together with what was typed.
  expect(getComposerText(text.get() ?? {}).text).toBe('Seen\ntoday\nAnd her knee?!')
})

test('a composer that is drawn slowly loses its first editor, and appears all the same', async () => {
  // Gets errors that React recovers from as well as those it does not, so a crash that is mended
  // unseen still fails the test.
  const onError = vi.fn<(error: unknown) => void>()
  const place = document.body.appendChild(document.createElement('div'))
  const root = createRoot(place, { onRecoverableError: onError, onUncaughtError: onError })
  const composer = (
    <ChatComposer
      text={createComposerText()}
      placeholder="Ask"
      isStreaming={false}
      onSend={() => {}}
      depth="quick"
      onDepthChange={() => {}}
      evidence={false}
      onEvidenceChange={() => {}}
      notice={Array.from({ length: 20 }, (_, index) => (
        <SlowlyDrawn key={index} />
      ))}
    />
  )
  // React can pause a transition between components. The twenty slow ones take about 10 ms each,
  // so the drawing lasts some 200 ms and is spread over several turns.
  startTransition(() => root.render(<inApp.wrapper>{composer}</inApp.wrapper>))
  await expect.element(field()).toBeVisible()
  expect(onError).not.toHaveBeenCalled()
  // This root was made by hand, so it is taken down by hand too.
  root.unmount()
  place.remove()
})

function SlowlyDrawn() {
  keepBusy(10)
  return null
}

/**
 * Blocks the thread on purpose: a timer would let the drawing go on, and nothing would be slow.
 */
function keepBusy(ms: number) {
  const end = performance.now() + ms
  while (performance.now() < end);
}
