import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { EDIT_STATUS, NOTE_EDIT_OP } from '@/services/notes'
import { ProposedEditText } from './proposed-edit-text'

const MICRO = '<span style="font-family: Symbol">m</span>'
const edit = {
  id: 'e1',
  blockId: 'b1',
  op: NOTE_EDIT_OP.InsertAfter,
  text: 'Take',
  annotationIds: [],
  status: EDIT_STATUS.Pending,
  isAdjusted: false,
}

test('a dose that is pasted while a proposal is adjusted stays the same, without the number of its list', async () => {
  const onEditText = vi.fn<(id: string, text: string) => void>()
  await render(<ProposedEditText before="" edit={edit} isHtml={false} onEditText={onEditText} />)
  await page.getByRole('button').click()
  const clipboardData = new DataTransfer()
  clipboardData.setData('text/html', `<ol><li>Iron 50 ${MICRO}g</li></ol>`)
  clipboardData.setData('text/plain', 'Iron 50 mg')
  const field = page.getByRole('textbox').element()
  field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  expect(onEditText).toHaveBeenLastCalledWith('e1', 'TakeIron 50 µg')
})
