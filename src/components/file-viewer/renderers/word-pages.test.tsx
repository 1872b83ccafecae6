import { strFromU8, strToU8, unzipSync, zipSync } from 'fflate'
import { expect, onTestFinished, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { wordFile } from './word/testing-file'
import { WordPages } from './word-pages'

/** What the pages say, a line for each paragraph and cell. */
async function readPages(file: Blob) {
  const { container } = await render(
    <WordPages blob={file} isCompact={false} width={800} loading="loading" fallback="no preview" />,
  )
  await expect.poll(() => container.textContent).not.toBe('loading')
  const lines = [...container.querySelectorAll('section p')].map((line) =>
    line.textContent.replaceAll(/\s+/g, ' ').trim(),
  )
  return lines.length > 0 ? lines.filter(Boolean).join(' / ') : container.textContent
}

const run = (text: string, look = '') =>
  `<w:r><w:rPr>${look}</w:rPr><w:t xml:space="preserve">${text}</w:t></w:r>`
const line = (...runs: string[]) => `<w:p>${runs.join('')}</w:p>`
const field = (code: string, result: string, form = '') =>
  `<w:r><w:fldChar w:fldCharType="begin">${form && `<w:ffData>${form}</w:ffData>`}</w:fldChar></w:r>` +
  `<w:r><w:instrText>${code}</w:instrText></w:r>` +
  (result && `<w:r><w:fldChar w:fldCharType="separate"/></w:r>${result}`) +
  '<w:r><w:fldChar w:fldCharType="end"/></w:r>'
const box = (text: string) => `<w:txbxContent>${line(run(text))}</w:txbxContent>`
const cell = (text: string) => `<w:tc>${line(run(text))}</w:tc>`

test.each([
  [
    'a hyphen that keeps a dose together',
    line('<w:r><w:t>5</w:t><w:noBreakHyphen/><w:t>10 mg</w:t></w:r>'),
    '5\u201110 mg',
  ],
  [
    'a hyphen that shows at the end of a line alone',
    line('<w:r><w:t>hydro</w:t><w:softHyphen/><w:t>cortisone</w:t></w:r>'),
    'hydrocortisone',
  ],
  [
    'the other breaks',
    line('<w:r><w:t>5</w:t><w:cr/><w:t>10</w:t><w:br w:type="column"/><w:t>15</w:t></w:r>'),
    '51015',
  ],
  [
    'a name that was merged in',
    line(run('Dear '), `<w:fldSimple w:instr=" MERGEFIELD Name ">${run('Helen')}</w:fldSimple>`),
    'Dear Helen',
  ],
  [
    'a field within one run',
    line(
      '<w:r><w:fldChar w:fldCharType="begin"/><w:instrText>DATE</w:instrText><w:fldChar w:fldCharType="separate"/><w:t>2 May</w:t><w:fldChar w:fldCharType="end"/></w:r>',
    ),
    '2 May',
  ],
  ['a field within the code of another', line(field('IF ', run('Mr'))), 'Mr'],
  [
    'moved and changed text',
    line(
      run('Allergic to '),
      `<w:moveTo>${run('penicillin')}</w:moveTo>`,
      `<w:moveFrom>${run('latex')}</w:moveFrom>`,
      '<w:del><w:r><w:delText>, pollen</w:delText></w:r></w:del>',
      `<w:ins>${run(', nuts')}</w:ins>`,
    ),
    'Allergic to penicillin, nuts',
  ],
  [
    'ticks and choices of older forms',
    line(
      run('HIV '),
      field(
        'FORMDROPDOWN',
        '',
        '<w:ddList><w:result w:val="1"/><w:listEntry w:val="positive"/><w:listEntry w:val="negative"/></w:ddList>',
      ),
      run(' smoker '),
      field('FORMCHECKBOX', '', '<w:checkBox><w:checked/></w:checkBox>'),
    ),
    'HIV negative smoker ☒',
  ],
  [
    'a name with its reading',
    line(
      '<w:r><w:ruby><w:rt><w:r><w:t>たなか</w:t></w:r></w:rt><w:rubyBase><w:r><w:t>田中</w:t></w:r></w:rubyBase></w:ruby></w:r>',
    ),
    '田中 (たなか)',
  ],
  [
    'signs of symbol fonts',
    line(
      run('500 '),
      run('m', '<w:rFonts w:ascii="Symbol"/>'),
      run('g '),
      '<w:r><w:sym w:font="Symbol" w:char="F0B3"/><w:sym w:font="Wingdings" w:char="F0FE"/></w:r>',
    ),
    '500 μg ≥☑',
  ],
  [
    'a text box that is stored twice',
    line(
      `<w:r><mc:AlternateContent><mc:Choice Requires="wps"><w:drawing><wp:anchor><a:graphic><a:graphicData><wps:wsp><wps:txbx>${box('No NSAIDs')}</wps:txbx></wps:wsp></a:graphicData></a:graphic></wp:anchor></w:drawing></mc:Choice><mc:Fallback><w:pict><v:shape><v:textbox>${box('No NSAIDs')}</v:textbox></v:shape></w:pict></mc:Fallback></mc:AlternateContent></w:r>`,
      run('Plan'),
    ),
    'Plan / No NSAIDs',
  ],
  [
    'cells and rows in content controls',
    `<w:tbl><w:tr>${cell('Dose')}${cell('Unit')}</w:tr><w:sdt><w:sdtContent><w:tr><w:sdt><w:sdtContent>${cell('5')}</w:sdtContent></w:sdt>${cell('mg')}</w:tr></w:sdtContent></w:sdt></w:tbl>`,
    'Dose / Unit / 5 / mg',
  ],
  [
    'an equation',
    line(
      '<m:oMath><m:f><m:num><m:r><m:t>1</m:t></m:r></m:num><m:den><m:r><m:t>2</m:t></m:r></m:den></m:f></m:oMath>',
      run(' tablet'),
    ),
    '12 tablet',
  ],
  [
    'text in a form that nobody knows yet',
    line(run('Take '), '<w:marvel><w:r><w:t>no </w:t></w:r></w:marvel>', run('aspirin')),
    'no preview',
  ],
  [
    'words in a drawing of another kind',
    line('<w:r><w:drawing><a:graphic><a:t>5 mg</a:t></a:graphic></w:drawing></w:r>', run('Plan')),
    'no preview',
  ],
  [
    'a picture that browsers cannot show',
    line('<w:r><w:object><v:shape><v:imagedata r:id="rId9"/></v:shape></w:object></w:r>', run(' Plan')),
    'Preview not available Plan',
  ],
  [
    'a field without an end',
    line('<w:r><w:fldChar w:fldCharType="begin"/></w:r>', run('Take no aspirin')),
    'no preview',
  ],
  ['a document within the document', `${line(run('Summary'))}<w:altChunk r:id="x"/>`, 'no preview'],
  [
    'a row of more cells than browsers can lay out',
    `<w:tbl><w:tr>${'<w:tc><w:p/></w:tc>'.repeat(5_001)}</w:tr></w:tbl>`,
    'no preview',
  ],
  ['an equation without a text', line(run('Take '), field('EQ \\f(1,2)', ''), run(' tablet')), 'no preview'],
])('a letter is shown with %s, or not at all', async (_, body, expected) => {
  expect(await readPages(wordFile(body))).toBe(expected)
})

test('a document that is too long to be laid out is not shown, whatever its parts are called', async () => {
  const file = wordFile(line(run('Take no aspirin')).repeat(70_000))
  const files = unzipSync(new Uint8Array(await file.arrayBuffer()))
  const renamed = Object.entries(files).map(([path, part]) => [
    path.replace('document.xml', 'document.png'),
    path === '_rels/.rels' ? strToU8(strFromU8(part).replace('document.xml', 'document.png')) : part,
  ])
  expect(await readPages(new Blob([zipSync(Object.fromEntries(renamed))]))).toBe('no preview')
})

test('a document is shown however long ago the last one was', async () => {
  const letter = wordFile(line(run('Take no aspirin')))
  expect(await readPages(letter)).toBe('Take no aspirin')
  const start = performance.now()
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => start + 3_600_000)
  onTestFinished(() => clock.mockRestore())
  expect(await readPages(letter)).toBe('Take no aspirin')
})

test('lists are numbered as they were written: they go on, begin anew and name the items above', async () => {
  const item = (text: string, list: number, depth = 0) =>
    `<w:p><w:pPr><w:numPr><w:ilvl w:val="${depth}"/><w:numId w:val="${list}"/></w:numPr></w:pPr>${run(text)}</w:p>`
  const level = (depth: number, format: string, text: string) =>
    `<w:lvl w:ilvl="${depth}"><w:start w:val="1"/><w:numFmt w:val="${format}"/><w:lvlText w:val="${text}"/></w:lvl>`
  const numbering =
    `<w:abstractNum w:abstractNumId="7">${level(0, 'decimal', '%1.')}${level(1, 'lowerLetter', '%1.%2)')}</w:abstractNum>` +
    '<w:num w:numId="1"><w:abstractNumId w:val="7"/></w:num><w:num w:numId="2"><w:abstractNumId w:val="7"/></w:num>' +
    '<w:num w:numId="3"><w:abstractNumId w:val="7"/><w:lvlOverride w:ilvl="0"><w:startOverride w:val="5"/></w:lvlOverride></w:num>'
  const items = [
    item('A', 1),
    item('B', 1),
    item('C', 1, 1),
    item('D', 2),
    item('E', 2, 1),
    item('F', 3),
    item('G', 3),
  ]
  expect(await readPages(wordFile(items.join(''), { numbering }))).toBe(
    '1. A / 2. B / 2.a) C / 3. D / 3.a) E / 5. F / 6. G',
  )
})

test('notes, headers and footers are shown whole, each page with its own', async () => {
  const note = '<w:r><w:rPr><w:vertAlign w:val="superscript"/></w:rPr><w:footnoteReference w:id="2"/></w:r>'
  const section =
    '<w:sectPr><w:headerReference w:type="first" r:id="header1"/><w:headerReference w:type="default" r:id="header2"/>' +
    '<w:footerReference w:type="default" r:id="footer1"/><w:titlePg/></w:sectPr>'
  const body =
    line(run('Dose 5'), note, run(' mg')) +
    line('<w:r><w:lastRenderedPageBreak/><w:t>Signed</w:t></w:r>') +
    section
  const parts = {
    header1: line(run('Riverside Clinic')),
    header2: line(run('Helen Marsh, '), field('PAGE', run('2'))),
    footer1: line('<w:r><w:t>1</w:t><w:noBreakHyphen/><w:t>800</w:t></w:r>'),
    footnotes: `<w:footnote w:id="2">${line(run('Not 50'))}</w:footnote>`,
  }
  expect(await readPages(wordFile(body, parts))).toBe(
    'Riverside Clinic / Dose 51 mg / Not 50 / 1\u2011800 / Helen Marsh, 2 / Signed / 1\u2011800',
  )
  const unknown = {
    ...parts,
    footnotes: `<w:footnote w:id="2"><w:marvel>${line(run('Not 50'))}</w:marvel></w:footnote>`,
  }
  expect(await readPages(wordFile(body, unknown))).toBe('no preview')
})

test('what is struck out, raised or written on dark ground can be seen as such', async () => {
  const body =
    line(
      run('5 mg', '<w:strike/><w:u w:val="single"/>'),
      run('10', '<w:dstrike/>'),
      run('9', '<w:rStyle w:val="Power"/>'),
    ) +
    `<w:tbl><w:tr><w:tc><w:tcPr><w:shd w:fill="1F3864"/></w:tcPr>${line(run('Dose'))}</w:tc></w:tr></w:tbl>`
  const styles =
    '<w:style w:type="character" w:styleId="Power"><w:rPr><w:vertAlign w:val="superscript"/></w:rPr></w:style>'
  const { container } = await render(
    <WordPages blob={wordFile(body, { styles })} isCompact={false} width={800} loading="" fallback="" />,
  )
  const seen = () =>
    Array.from(container.querySelectorAll<HTMLElement>('p > span'), ({ style, firstElementChild }) =>
      [style.textDecoration, style.color, firstElementChild?.localName].filter(Boolean).join(),
    )
  await expect.poll(seen).toEqual(['line-through', 'line-through', 'sup', 'rgb(255, 255, 255)'])
})

test('lines run in their own direction, and pictures lie over no words', async () => {
  const style = (id: string, look: string) =>
    `<w:style w:type="paragraph" w:default="${id === 'Normal' ? 1 : 0}" w:styleId="${id}"><w:pPr>${look}</w:pPr></w:style>`
  const directed = (look: string) => `<w:p><w:pPr>${look}</w:pPr>${run('120 / 80')}</w:p>`
  const picture = (behind: number) =>
    `<w:r><w:drawing><wp:anchor behindDoc="${behind}"><wp:wrapNone/><a:graphic><a:graphicData><pic:pic><pic:blipFill><a:blip r:embed="rId9"/></pic:blipFill><pic:spPr/></pic:pic></a:graphicData></a:graphic></wp:anchor></w:drawing></w:r>`
  const body =
    directed('') +
    directed('<w:bidi w:val="0"/>') +
    directed('<w:pStyle w:val="English"/>') +
    line('<w:r><w:footnoteReference w:id="2"/></w:r>', picture(0), picture(1))
  const parts = {
    styles: style('Normal', '<w:bidi/>') + style('English', '<w:bidi w:val="0"/>'),
    footnotes: `<w:footnote w:id="2">${line(run('Not 50'))}</w:footnote>`,
  }
  const { container } = await render(
    <WordPages blob={wordFile(body, parts)} isCompact={false} width={800} loading="" fallback="" />,
  )
  await expect.poll(() => container.textContent).toContain('Not 50')
  const lines = [...container.querySelectorAll('article > p')]
  expect(lines.map((line) => getComputedStyle(line).direction)).toEqual(['rtl', 'ltr', 'ltr', 'rtl'])
  // What lies behind words takes no room from them.
  const drawings = [...container.querySelectorAll<HTMLElement>('article div')]
  expect(drawings.map(({ style }) => style.width)).toEqual(['', '0px'])
})
