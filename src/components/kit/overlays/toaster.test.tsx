import { toast } from 'sonner'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import '../foundations/theme.css'
import { Toaster } from './toaster'

test('what an earlier notice says is not read on below a newer one, and is there for whoever points at them', async () => {
  await render(<Toaster />)
  toast.success('Transcript ready', {
    description: '01/03, 8:05 AM',
    action: { label: 'Open', onClick: () => {} },
  })
  await expect.element(page.getByText('Open')).toBeVisible()
  toast.success('Patient linked')
  await expect.element(page.getByText('Patient linked')).toBeVisible()
  await expect.element(page.getByText('01/03, 8:05 AM')).not.toBeVisible()
  await expect.element(page.getByText('Open')).not.toBeVisible()
  await page.getByText('Patient linked').hover()
  await expect.element(page.getByText('Open')).toBeVisible()
})
