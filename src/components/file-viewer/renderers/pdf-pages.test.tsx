import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { PdfPages } from './pdf-pages'

/** Pages with one picture of one point. */
function scan(compression: string, pages = 1): Blob {
  const page =
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 100 100] /Resources << /XObject << /I 5 0 R >> >> /Contents 4 0 R >>'
  const more = Array.from({ length: pages - 1 }, (_, index) => `${index + 6} 0 R`)
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages} /Kids [3 0 R ${more.join(' ')}] >>`,
    page,
    '<< /Length 25 >>\nstream\n100 0 0 100 0 0 cm /I Do \nendstream',
    `<< /Type /XObject /Subtype /Image /Width 1 /Height 1 /BitsPerComponent 8 /ColorSpace /DeviceGray ${compression} /Length 1 >>\nstream\nA\nendstream`,
    ...more.map(() => page),
  ]
  const body = objects.map((object, index) => `${index + 1} 0 obj\n${object}\nendobj\n`).join('')
  return new Blob([`%PDF-1.4\n${body}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\n%%EOF\n`])
}

test('a scan that cannot be read is no white page', async () => {
  const show = async (blob: Blob) => {
    const { container } = await render(
      <PdfPages blob={blob} isCompact={false} width={300} loading="loading" fallback="no preview" />,
    )
    const page = () => container.querySelector('[role=img]')
    await expect.poll(() => page()?.childNodes.length).toBe(1)
    return page()?.textContent || page()?.firstElementChild?.localName
  }
  expect(await show(scan(''))).toBe('canvas')
  expect(await show(scan('/Filter /DCTDecode'))).toBe('Preview not available')
})

test('all pages are drawn before a file is printed, also those that nobody has scrolled to', async () => {
  const print = vi.spyOn(window, 'print').mockImplementation(() => {})
  const { container } = await render(
    <PdfPages blob={scan('', 12)} isCompact={false} width={300} loading="loading" fallback="no preview" />,
  )
  await expect.poll(() => container.querySelectorAll('canvas').length).toBeGreaterThan(0)
  expect(container.querySelectorAll('canvas').length).toBeLessThan(12)
  await userEvent.keyboard('{Control>}p{/Control}')
  await vi.waitFor(() => expect(print).toHaveBeenCalledOnce())
  expect(container.querySelectorAll('img')).toHaveLength(12)
})
