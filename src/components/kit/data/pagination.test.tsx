import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { Pagination } from './pagination'
import '../foundations/theme.css'

async function shown(width: number, props: { page: number; totalPages: number; totalItems: number }) {
  await page.viewport(width, 600)
  const { container } = await render(<Pagination pageSize={20} onPageChange={() => undefined} {...props} />)
  return container.innerText.split(/\s+/).filter(Boolean).join(' ')
}

test.each([
  { width: 1200, page: 5, totalPages: 10, totalItems: 200, text: '81–100 of 200 1 ... 4 5 6 ... 10' },
  { width: 375, page: 5, totalPages: 10, totalItems: 200, text: '4 5 6' },
  { width: 1200, page: 3, totalPages: 3, totalItems: 45, text: '41–45 of 45 1 2 3' },
  { width: 1200, page: 1, totalPages: 1, totalItems: 7, text: '1–7 of 7 1' },
  { width: 1200, page: 1, totalPages: 1, totalItems: 0, text: '' },
])('page $page of $totalPages at $width px reads "$text"', async ({ width, text, ...props }) => {
  expect(await shown(width, props)).toBe(text)
})
