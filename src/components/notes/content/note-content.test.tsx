import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import '@/components/kit/foundations/theme.css'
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
const show = (sections: NoteSection[], stored?: NoteSection[]) =>
  render(
    <DynamicNoteContent
      noteTemplateId={4}
      sections={sections}
      isEditing={false}
      onBodyChange={() => {}}
      onSectionChange={() => {}}
      onSectionCopied={onSectionCopied}
      readNewest={stored && (() => Promise.resolve({ sections: stored }))}
    />,
  )

test.each([
  ['lines stay lines', 'Rest.\nWater.', 'Rest.<br>\nWater.'],
  ['indented lines are no code', 'Plan\n\n    Rest.', '<p>Rest.</p>'],
  ['signs stay signs', 'BP < 140 & > 90', 'BP &lt; 140 &amp; &gt; 90'],
  ['names in brackets stay', '[Allergies]: penicillin', '<p>[Allergies]: penicillin</p>'],
  ['sizes stay sizes', 'Cyst 3*4*5 cm, *2 new*', '<p>Cyst 3*4*5 cm, <em>2 new</em></p>'],
  [
    'doses stay doses',
    '5mg*2, 10mg*3, **not** 2*daily',
    '<p>5mg*2, 10mg*3, <strong>not</strong> 2*daily</p>',
  ],
  ['rates stay rates', '0.1 µg/kg*min, 5 µg/kg*min', '<p>0.1 µg/kg*min, 5 µg/kg*min</p>'],
  ['marked values stay', 'Reflexes 3/2/*, brisk\nK 5.9*', '<p>Reflexes 3/2/*, brisk<br>\nK 5.9*</p>'],
  [
    'marked values of one line stay',
    'K 5.9 (*), **Na** 130 (*)',
    '<p>K 5.9 (*), <strong>Na</strong> 130 (*)</p>',
  ],
  [
    'blanks stay',
    'BP ___/___, HR ___\nPhone (___) ___-____\nPain (__/10), was (__/10)',
    '<p>BP ___/___, HR ___<br>\nPhone (___) ___-____<br>\nPain (__/10), was (__/10)</p>',
  ],
  [
    'emphasis stays',
    '**/s/ Cole** *...later* **,5 mg** *(new)*',
    '<p><strong>/s/ Cole</strong> <em>...later</em> <strong>,5 mg</strong> <em>(new)</em></p>',
  ],
  ['powers stay powers', '4*10**9/L or 5*10**9/L', '<p>4*10**9/L or 5*10**9/L</p>'],
  ['what looks like HTML is text', '<none>\nNKDA', '<p>&lt;none&gt;<br>\nNKDA</p>'],
  ['values in brackets stay', 'BP [sitting](120/80)', '<p>BP [sitting](120/80)</p>'],
  ['footnotes stay in their line', 'Hb 12[^1]\n[^1]: today', '<p>Hb 12[^1]<br>\n[^1]: today</p>'],
  ['boxes are text', '- [x] smokes\n- [ ] drinks', '<li>[x] smokes</li>\n<li>[ ] drinks</li>'],
  ['cells without a heading stay', 'BP|HR\n-|-\n120|72|98%', '<td>120</td><td>72</td><td>98%</td>'],
  ['a table ends with its last row', '|BP|\n|-|\n|120|\nRest.', '</table>\n<p>Rest.</p>'],
  ['empty cells keep their place', 'Metformin\t\t500 mg', '<p>Metformin\u2003\u2003500 mg</p>'],
  [
    'printed columns stay apart',
    '          Noon   Night\nIron             10 mg',
    `<p>${'\u2002'.repeat(10)}Noon${'\u2002'.repeat(3)}Night<br>\nIron${'\u2002'.repeat(13)}10 mg</p>`,
  ],
  ['ranges stay ranges', '5~10 mg, later 10~20 mg', '<p>5~10 mg, later 10~20 mg</p>'],
  ['findings keep their signs', '+ Murphy sign\n- rebound', '<p>+ Murphy sign<br>\n- rebound</p>'],
  [
    'what stands below a finding stays further in',
    '- Stopped:\n  - Iron\n- Zinc\n+ Rest',
    '- Stopped:<br>\n\u2002\u2002- Iron<br>\n- Zinc<br>',
  ],
  [
    'items keep the signs of their findings',
    '- + Murphy sign\n- - rebound',
    '<li>+ Murphy sign</li>\n<li>- rebound</li>',
  ],
  [
    'dates with blanks stay',
    '5. 3. 2024 admitted\n12. 3. 2024 home',
    '<ol start="5">\n<li>3. 2024 admitted</li>\n<li value="12">3. 2024 home</li>',
  ],
  ['comparisons stay', '> 38 °C\n- >= 3 days', '<p>&gt; 38 °C</p>\n<ul>\n<li>&gt;= 3 days</li>\n</ul>'],
  ['comparisons with words stay', '> ULN\n> baseline', '<p>&gt; ULN<br>\n&gt; baseline</p>'],
  ['quotations stay', '> She fell.\n> Twice.', '<blockquote>\n<p>She fell.<br>\nTwice.</p>\n</blockquote>'],
  ['a quotation ends with its line', '> She fell.\nBP 120/80\n---', '</blockquote>\n<p>BP 120/80</p>\n<hr>'],
  ['quoted findings keep their signs', '> Found:\n> + Murphy\n> - rebound', '+ Murphy<br>\n- rebound</p>'],
  ['a number sign stays', '# 2 pillows\n# Plan', '<p># 2 pillows</p>\n<h4>Plan</h4>'],
  ['a fracture stays', '# NOF\n# ribs', '<p># NOF<br>\n# ribs</p>'],
  ['short headings are headings', '# HPI\n# PLAN', '<h4>HPI</h4>\n<h4>PLAN</h4>'],
  ['words between tildes stay', '~~~ Plan ~~~\nRest.', '<p>~~~ Plan ~~~<br>\nRest.</p>'],
  ['words behind a fence stay', '```Plan for today\nRest.\n```', '<code>Plan for today\nRest.\n</code>'],
  ['the name of a format goes', '```markdown\nRest.\n```', '<code>Rest.\n</code>'],
  ['numbers stay', '1. Rest\n3. Call', '<li>Rest</li>\n<li value="3">Call</li>'],
  ['pictures are only named', '![Left knee](https://example.com/knee.png)', '<p>Left knee</p>'],
])('in the copied text of a section %s', (_, text, html) => {
  expect(renderMarkdownToHtml(text)).toContain(html)
})

test('a text that was read before is read the same again', () => {
  const text = '3. Rest\n4. BP [sitting](120/80)\n\nBP|HR\n-|-\n120|72|98%\n\nSee https://example.com\nHb 12'
  const html = renderMarkdownToHtml(text)
  expect(html).toContain('<td>98%</td>')
  expect(renderMarkdownToHtml(text)).toBe(html)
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

test('a table scrolls before it breaks a figure', async () => {
  const figures = ['104000', '150000', '400000', '250000', '100000']
  const row = (cells: readonly string[]) => `| ${cells.join(' | ')} |`
  const { container } = await show([
    section(1, [row(figures), row(figures.map(() => '-')), row(figures)].join('\n')),
  ])
  container.style.width = '200px'
  const lines = [...container.querySelectorAll('td')].map((cell) => {
    const range = document.createRange()
    range.selectNodeContents(cell)
    return range.getClientRects().length
  })
  expect(lines).toEqual(figures.map(() => 1))
})

test('each of several sections can be copied, formatted and plain', async () => {
  await show([section(1, 'Rest.\nWater.')])
  expect(page.getByRole('button').elements()).toHaveLength(0)

  const write = vi.spyOn(navigator.clipboard, 'write').mockResolvedValue()
  await show([section(1, 'Rest.\nWater ~~5~~ 6.'), section(2, ' ')])
  expect(
    page
      .getByRole('heading')
      .elements()
      .slice(1)
      .map(({ textContent }) => textContent),
  ).toEqual(['Section 2', 'Section 1'])
  await expect.element(page.getByRole('button', { name: 'Copy Section 2' })).toBeDisabled()
  await page.getByRole('button', { name: 'Copy Section 1' }).click()
  await vi.waitFor(() => expect(onSectionCopied).toHaveBeenCalledWith(section(1, 'Rest.\nWater ~~5~~ 6.')))
  const [item] = write.mock.calls[0]?.[0] ?? []
  expect(await (await item?.getType('text/html'))?.text()).toBe('<p>Rest.<br>\nWater <s>5</s> 6.</p>')
  expect(await (await item?.getType('text/plain'))?.text()).toBe('Rest.\nWater ~~5~~ 6.')
})

test('a dose that another device has changed is copied as it is stored', async () => {
  const write = vi.spyOn(navigator.clipboard, 'write').mockResolvedValue()
  write.mockClear()
  await show([section(1, '5 mg'), section(2, 'Rest.')], [section(1, '10 mg'), section(2, 'Rest.')])
  await page.getByRole('button', { name: 'Copy Section 1' }).click()
  await vi.waitFor(() => expect(write).toHaveBeenCalled())
  const [item] = write.mock.calls[0]?.[0] ?? []
  expect(await (await item?.getType('text/plain'))?.text()).toBe('10 mg')
})
