import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { PdfPages } from './pdf-pages'

/** One page with one picture of one point. */
function scan(compression: string): Blob {
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Count 1 /Kids [3 0 R] >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 100 100] /Resources << /XObject << /I 5 0 R >> >> /Contents 4 0 R >>',
    '<< /Length 25 >>\nstream\n100 0 0 100 0 0 cm /I Do \nendstream',
    `<< /Type /XObject /Subtype /Image /Width 1 /Height 1 /BitsPerComponent 8 /ColorSpace /DeviceGray ${compression} /Length 1 >>\nstream\nA\nendstream`,
  ]
  const body = objects.map((object, index) => `${index + 1} 0 obj\n${object}\nendobj\n`).join('')
  return new Blob([`%PDF-1.4\n${body}trailer\n<< /Size 6 /Root 1 0 R >>\n%%EOF\n`])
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
