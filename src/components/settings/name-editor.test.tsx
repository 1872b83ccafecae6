import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { z } from 'zod'
import { NameEditor } from './name-editor'

test('a name that was not changed is not sent: it may have another one by now', async () => {
  const [save, onClose] = [vi.fn(), vi.fn()]
  await render(
    <NameEditor
      label="Name"
      name="Riverside"
      schema={z.object({ name: z.string() })}
      isSaving={false}
      save={save}
      savedText="common.save"
      errorText="common.requestError"
      onClose={onClose}
    />,
  )
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.poll(() => onClose.mock.calls).toHaveLength(1)
  expect(save).not.toHaveBeenCalled()

  await page.getByRole('textbox', { name: 'Name' }).fill('Riverside North')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.poll(() => save.mock.calls[0]?.[0]).toEqual({ name: 'Riverside North' })
})
