import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import type { NoteSection } from '@/services/visits'
import { DynamicNoteContent } from './dynamic-note-content'
import { renderMarkdownToHtml, renderSectionsToHtml } from './markdown-html'

const section = (id: number, content: string): NoteSection => ({
  id,
  name: `Section ${id}`,
  content,
  sortOrder: -id,
})

const onSectionCopied = vi.fn<(section: NoteSection) => void>()
const show = (sections: NoteSection[]) =>
  render(
    <DynamicNoteContent
      noteTemplateId={4}
      sections={sections}
      isEditing={false}
      onBodyChange={() => {}}
      onSectionChange={() => {}}
      onSectionCopied={onSectionCopied}
    />,
  )

test.each([
  ['lines stay lines', 'Rest.\nWater.', 'Rest.<br>\nWater.'],
  ['indented lines are no code', 'Plan\n\n    Rest.', '<p>Rest.</p>'],
  ['signs stay signs', 'BP < 140 & > 90', 'BP &lt; 140 &amp; &gt; 90'],
  ['names in brackets stay', '[Allergies]: penicillin', '<p>[Allergies]: penicillin</p>'],
  ['sizes stay sizes', 'Cyst 3*4*5 cm, *2 new*', '<p>Cyst 3*4*5 cm, <em>2 new</em></p>'],
  ['ranges stay ranges', '5~10 mg, later 10~20 mg', '<p>5~10 mg, later 10~20 mg</p>'],
  ['findings keep their signs', '+ Murphy sign\n- rebound', '<p>+ Murphy sign<br>\n- rebound</p>'],
  [
    'items keep the signs of their findings',
    '- + Murphy sign\n- - rebound',
    '<li>+ Murphy sign</li>\n<li>- rebound</li>',
  ],
  ['comparisons stay', '> 38 °C\n- >= 3 days', '<p>&gt; 38 °C</p>\n<ul>\n<li>&gt;= 3 days</li>\n</ul>'],
  ['quotations stay', '> She fell.\n> Twice.', '<blockquote>\n<p>She fell.<br>\nTwice.</p>\n</blockquote>'],
  ['a quotation ends with its line', '> She fell.\nBP 120/80\n---', '</blockquote>\n<p>BP 120/80</p>\n<hr>'],
  ['a number sign stays', '# 2 pillows\n# Plan', '<p># 2 pillows</p>\n<h1>Plan</h1>'],
  ['numbers stay', '1. Rest\n3. Call', '<li>Rest</li>\n<li value="3">Call</li>'],
  ['pictures are only named', '![Left knee](https://example.com/knee.png)', '<p>Left knee</p>'],
])('in the copied text of a section %s', (_, text, html) => {
  expect(renderMarkdownToHtml(text)).toContain(html)
})

test('copied sections carry their names as plain text', () => {
  expect(renderSectionsToHtml([{ name: 'A <b>', content: 'Rest.' }])).toBe('<h3>A &lt;b&gt;</h3><p>Rest.</p>')
})

test('a picture in a note is only named, never loaded', async () => {
  const { container } = await show([section(1, '# Scan\n![Left knee](https://example.com/knee.png)')])
  expect(container.querySelector('img')).toBeNull()
  expect(container.querySelector('h4')?.textContent).toBe('Scan')
  await expect.element(page.getByText('Left knee')).toBeVisible()
})

test('each of several sections can be copied, formatted and plain', async () => {
  await show([section(1, 'Rest.\nWater.')])
  expect(page.getByRole('button').elements()).toHaveLength(0)

  const write = vi.spyOn(navigator.clipboard, 'write').mockResolvedValue()
  await show([section(1, 'Rest.\nWater.'), section(2, ' ')])
  expect(
    page
      .getByRole('heading')
      .elements()
      .slice(1)
      .map(({ textContent }) => textContent),
  ).toEqual(['Section 2', 'Section 1'])
  await expect.element(page.getByRole('button', { name: 'Copy Section 2' })).toBeDisabled()
  await page.getByRole('button', { name: 'Copy Section 1' }).click()
  await vi.waitFor(() => expect(onSectionCopied).toHaveBeenCalledWith(section(1, 'Rest.\nWater.')))
  const [item] = write.mock.calls[0]?.[0] ?? []
  expect(await (await item?.getType('text/html'))?.text()).toBe('<p>Rest.<br>\nWater.</p>')
  expect(await (await item?.getType('text/plain'))?.text()).toBe('Rest.\nWater.')
})
