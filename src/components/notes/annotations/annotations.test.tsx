import { useEffect } from 'react'
import { beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { RichTextSurface } from '@/components/kit/text/rich-text-surface'
import { richTextAsShown } from '@/components/kit/text/rich-text-html'
import '@/components/kit/foundations/theme.css'
import { fakeBackend, type SentRequest } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { getNoteBlocks, mergeHtml, topLevelBlocksOf, useNoteEditor, type NoteEditing } from '@/services/notes'
import { noteSchema, type Note } from '@/services/visits'
import { DynamicNoteContent } from '../content/dynamic-note-content'
import { bodySurface } from '../selection/body-surface'
import { EditReviewSummary } from '../review/edit-review-summary'
import { AnnotationSlot } from './annotation-slot'
import { InlineAnnotationLayer } from './inline-annotation-layer'
import { useNoteAnnotations } from './use-note-annotations'

const readNote = (changes: object): Note =>
  noteSchema.parse(
    toCamelCaseKeys({ id: 3, note_template_id: null, sections: [], created_at: '2031-05-04', ...changes }),
  )
const BODY = '<h2>Plan</h2><p>Rest for two days.</p><p>Call us.</p>'
const TAILORED = readNote({ body: BODY })
const TEMPLATED = readNote({
  note_template_id: 4,
  sections: [{ id: 7, name: 'Plan', content: 'Rest.\n\nCall us.', sort_order: 1 }],
})

let editing: NoteEditing
let requests: SentRequest[]
let proposed: { op: string; block_id: string; text: string | null }[] | 'no answer'

function EditedNote({ note }: { note: Note }) {
  const editor = useNoteEditor({ visitId: 12 })
  const ai = useNoteAnnotations({ note, editing: editor, visitId: 12 })
  useEffect(() => {
    editing = editor
  })
  if (editor.editingNoteId === null) return 'Not edited'
  return (
    <>
      {ai.review.current && (
        <EditReviewSummary review={ai.review.current} onDecideAll={ai.review.decideAll} />
      )}
      <InlineAnnotationLayer ai={ai} isEditing isPromptFocused={false}>
        <DynamicNoteContent
          {...note}
          isEditing
          editedBody={editor.editedBody}
          editedSections={editor.editedSections}
          onBodyChange={editor.editBody}
          onSectionChange={editor.setSectionContent}
          onSectionCopied={() => {}}
          renderAfterSection={(sectionId) => <AnnotationSlot sectionId={sectionId} />}
        />
      </InlineAnnotationLayer>
    </>
  )
}

async function edit(note: Note) {
  await render(<EditedNote note={note} />, inApp)
  editing.startEdit(note)
}

const button = (name: string) => page.getByRole('button', { name, exact: true })
const sentAnnotations = () =>
  requests.filter(({ on }) => on.endsWith('/edits')).map(({ body }) => Object(body).annotations[0])

beforeEach(() => {
  requests = fakeBackend(({ on }) => {
    if (!on.endsWith('/edits')) return { status: 404, code: 'not_found' }
    if (proposed === 'no answer') return proposed
    return {
      data: { edits: proposed.map((each, id) => ({ id: `e${id}`, annotation_ids: ['a1'], ...each })) },
    }
  })
})

test.each([
  BODY,
  'Stable. <b>Return</b> in May<br><h2>Plan</h2>Rest<ul><li>Water<ul><li>often</li></ul></li></ul>',
  '<div>Seen today</div><table><tr><td>BP</td><td>120</td></tr></table><h5>Plan</h5><blockquote><p>Rest</p></blockquote>',
])('the blocks on screen have the numbers that the AI is told: %s', async (html) => {
  const { container } = await render(<RichTextSurface value={html} onChange={() => {}} merge={mergeHtml} />)
  const editor = container.querySelector('[contenteditable]')
  const shown = editor ? topLevelBlocksOf(editor).map(({ textContent }) => textContent) : []
  const told = getNoteBlocks({ body: richTextAsShown(html), sections: [] })
  expect(told.map(({ text }) => text.replaceAll(/<[^>]+>/g, ''))).toEqual(shown)
})

test('marked figures end with their line', () => {
  document.body.innerHTML = '<div contenteditable="true"><p>Iron 10<br>5 mg</p></div>'
  const [iron, , dose] = document.querySelector('p')?.childNodes ?? []
  if (iron && dose) getSelection()?.setBaseAndExtent(iron, 6, dose, 1)
  expect(bodySurface(document.body).fragment()?.quotes).toEqual([
    { blockId: 'b0', text: '10' },
    { blockId: 'b0', text: '5' },
  ])
})

test('rejecting every edit of selected words leaves the note as it was, to the character', async () => {
  proposed = [
    { op: 'replace', block_id: 'b1', text: 'Rest.' },
    { op: 'delete', block_id: 'b2', text: null },
    { op: 'delete', block_id: 'b99', text: null },
  ]
  await edit(TAILORED)
  await userEvent.dblClick(page.getByText('Rest for two days.'))
  await button('Edit with AI').click()
  await userEvent.keyboard('Shorter{Enter}')
  await expect.element(page.getByText('2 proposed edits')).toBeVisible()
  expect(sentAnnotations()).toMatchObject([{ target: 'fragment', block_ids: ['b1'], instruction: 'Shorter' }])

  await button('Reject all').click()
  expect(editing.editedBody).toBe(BODY)
  expect(editing.saveStatus).toBe('idle')
})

test('accepted edits keep their order, and their text as it was adjusted', async () => {
  proposed = [
    { op: 'insert_after', block_id: 's7-l0', text: '<p>Drink water.</p>' },
    { op: 'insert_after', block_id: 's7-l0', text: 'No sport.' },
  ]
  await edit(TEMPLATED)
  await userEvent.click(page.getByRole('textbox', { name: 'Plan' }))
  await userEvent.keyboard('{Control>}{Home}k{/Control}more{Enter}')
  await page.getByText('No sport.').click()
  await userEvent.keyboard(' Sleep.')
  expect(sentAnnotations()).toMatchObject([{ target: 'line', block_ids: ['s7-l0'] }])

  await button("Accept this section's changes").click()
  expect(editing.editedSections).toEqual({ 7: 'Rest.\nDrink water.\nNo sport. Sleep.\n\nCall us.' })
})

test('edits for a text that has changed since are dropped with a word', async () => {
  proposed = [{ op: 'delete', block_id: 'b2', text: null }]
  await edit(TAILORED)
  await page.getByRole('textbox', { name: 'Edit the note with AI' }).fill('Shorter')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('1 proposed edit')).toBeVisible()
  editing.editBody(() => '<p>Restored.</p>')
  await expect.element(page.getByText('The note has changed since')).toBeVisible()
  expect(editing.editedBody).toBe('<p>Restored.</p>')
})

test('an instruction that failed can be tried again', async () => {
  proposed = 'no answer'
  await edit(TAILORED)
  await page.getByRole('textbox', { name: 'Edit the note with AI' }).fill('Shorter')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('alert')).toHaveTextContent("We couldn't propose edits.")
  proposed = []
  await button('Try again').click()
  await expect.element(page.getByText('No edits were proposed.')).toBeVisible()
  expect(sentAnnotations()).toHaveLength(2)
})
