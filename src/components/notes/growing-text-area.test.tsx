import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { GrowingTextArea } from './growing-text-area'

test('where the browser fits no field to its text, all of it is in sight, also in a narrower window', async () => {
  vi.spyOn(CSS, 'supports').mockReturnValue(false)
  const Section = ({ width }: { width: number }) => (
    <div style={{ width }}>
      <GrowingTextArea
        style={{ fieldSizing: 'fixed', boxSizing: 'border-box', width: '100%' }}
        value={'Six to eight glasses of fluid a day, most of it before dinner. '.repeat(4)}
        onChange={() => {}}
      />
    </div>
  )
  const { rerender } = await render(<Section width={800} />)
  const field = page.getByRole('textbox').element()
  const hiddenHeight = () => field.scrollHeight - field.clientHeight
  expect(hiddenHeight()).toBe(0)
  const wideHeight = field.clientHeight
  await rerender(<Section width={300} />)
  await expect.poll(() => [hiddenHeight(), field.clientHeight > wideHeight]).toEqual([0, true])
  vi.restoreAllMocks()
})

test('figures that only a margin parts where they are copied are pasted apart', async () => {
  await render(<GrowingTextArea value="" onChange={() => {}} />)
  const field = page.getByRole('textbox')
  await field.click()
  const clipboardData = new DataTransfer()
  clipboardData.setData('text/html', '<span style="margin-right: 8px">10</span><span>5 mg</span>')
  clipboardData.setData('text/plain', '105 mg')
  field
    .element()
    .dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  await expect.element(field).toHaveValue('10 5 mg')
})
