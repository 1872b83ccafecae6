import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import '@/components/kit/foundations/theme.css'
import { AnswerMarkdown } from './answer-markdown'

test.each([
  ['the last item of a list', 'Take:\n\n1. rest\n2. water', 'water'],
  ['a quote', '> Rest\n>\n> and water', 'and water'],
  ['the last filled cell', '| Drug | Dose |\n| - | - |\n| Aspirin | 81 mg |\n| Statin | |', 'Statin'],
])('the caret follows the last word in %s', async (_, text, place) => {
  await render(<AnswerMarkdown text={text} isBeingWritten />)
  const caret = [...document.querySelectorAll('[data-slot=streaming-caret]')].at(-1)
  expect(caret?.parentElement?.textContent?.trim()).toBe(place)
})

test('a long list that is being written stands there whole as soon as it is finished', async () => {
  const items = Array.from({ length: 500 }, (_, index) => `- Reading ${index}`)
  const written = (count: number) => items.slice(0, count).join('\n')
  const screen = await render(<AnswerMarkdown text={written(400)} isBeingWritten />)
  await screen.rerender(<AnswerMarkdown text={written(450)} isBeingWritten />)
  await expect.element(screen.getByText('Reading 449')).toBeInTheDocument()
  await screen.rerender(<AnswerMarkdown text={written(500)} />)
  expect(screen.container.querySelectorAll('li')).toHaveLength(500)
})

test('only addresses of pages lead out of an answer, and nothing is loaded from elsewhere', async () => {
  const screen = await render(
    <AnswerMarkdown
      text={[
        '[guide](https://example.org/a "x") [file](sandbox:/mnt/plan.pdf) [other](https://a.b/outputs/plan.pdf)',
        '[run](javascript:alert(1)) ![scan of the knee](https://example.org/scan.png) 5~10 mg or 10~20 mg',
        '<img src="https://example.org/b.png" onerror="alert(1)">',
      ].join('\n\n')}
    />,
  )
  const links = [...screen.container.querySelectorAll('a')]
  expect(links.map(({ href, target, rel }) => ({ href, target, rel }))).toEqual([
    { href: 'https://example.org/a', target: '_blank', rel: 'noreferrer' },
  ])
  expect(screen.container.querySelector('img, del')).toBeNull()
  await expect.element(screen.getByText('scan of the knee')).toBeVisible()
})

test.each([
  ['a comparison', '- >140: start\n- >=180: send', '<li>&gt;140: start</li><li>&gt;=180: send</li>'],
  ['a product', '15*70*2 = *2100* mg', '15*70*2 = <em>2100</em> mg'],
  [
    'the numbers of a list',
    '3. Sleep\n7. Thoughts',
    '<ol start="3"><li>Sleep</li><li value="7">Thoughts</li></ol>',
  ],
  ['findings', 'Found:\n+ Murphy\n- rebound', '<p>Found:<br>+ Murphy<br>- rebound</p>'],
  [
    'findings in two parts',
    'Abdomen:\n+ Murphy sign\n\nChest, clear:\n- wheeze',
    '<p>Abdomen:<br>+ Murphy sign</p><p>Chest, clear:<br>- wheeze</p>',
  ],
  ['findings in items', '- + Murphy\n- - rebound', '<li>+ Murphy</li><li>- rebound</li>'],
  ['items that begin with a plus', '- Found\n  + Murphy', '<li>Found<ul><li>Murphy</li></ul></li>'],
  ['a finding in brackets', '[Allergies]: penicillin', '<p>[Allergies]: penicillin</p>'],
  ['quoted findings', '> + Murphy\n> - rebound', '<blockquote><p>+ Murphy<br>- rebound</p></blockquote>'],
  [
    'quoted limits',
    '> Treat:\n>140/90: now\n\n> >180: send',
    '<p>Treat:<br>&gt;140/90: now</p></blockquote>',
  ],
  ['a quoted limit', '> >180: send', '<blockquote><p>&gt;180: send</p></blockquote>'],
  ['a range in brackets', 'Potassium 5.8 [H](3.5-5.1)', '<p>Potassium 5.8 [H](3.5-5.1)</p>'],
  ['a quotation', '> Take it\n> 3 times', '<blockquote><p>Take it3 times</p></blockquote>'],
  [
    'a numbered heading',
    '# 1. Plan\n\n# 2 Assessment\n\n# 2 pillows',
    '<h1>1. Plan</h1><h1>2 Assessment</h1><p># 2 pillows</p>',
  ],
])('an answer shows %s as it was written', async (_, text, html) => {
  const { container } = await render(<AnswerMarkdown text={text} />)
  const shown = container.innerHTML.replaceAll(/ class="[^"]*"|\n|<\/?div[^>]*>/g, '')
  expect(shown).toContain(html)
})

test.each(['1998. Appendectomy', '99. Sleep\n100. Worry', '1. Asthma\n2019. Pneumonia'])(
  'the numbers of "%s" have room beside the text',
  async (text) => {
    const { container } = await render(<AnswerMarkdown text={text} />)
    const list = container.querySelector('ol')
    const longest = Math.max(...text.split('\n').map((line) => line.indexOf('.')))
    expect(list?.style.paddingInlineStart).toBe(`${longest + 1.5}ch`)
  },
)

test('a wide table scrolls before it breaks a word', async () => {
  const drugs = ['Metformin', 'Levothyroxine', '1000 mg', 'oral', '2019', 'twice', 'hypothyroidism']
  const row = (cells: readonly string[]) => `| ${cells.join(' | ')} |`
  const text = [row(drugs), row(drugs.map(() => '-')), row(drugs)].join('\n')
  const screen = await render(
    <div className="@container" style={{ width: 460 }}>
      <AnswerMarkdown text={text} />
    </div>,
  )
  const words = [...screen.container.querySelectorAll('td')].map(({ firstChild }) => {
    const range = document.createRange()
    if (firstChild) range.selectNodeContents(firstChild)
    return range.getClientRects().length
  })
  expect(words).toEqual(drugs.map((drug) => drug.split(' ').length))
})

test('a table becomes cards where the thread is narrow', async () => {
  const table = '| Drug | Dose | Route |\n| - | -: | - |\n| Aspirin | 81 mg | oral |'
  const screen = await render(
    <div className="@container" style={{ width: 320 }}>
      <AnswerMarkdown text={table} />
    </div>,
  )
  await expect.element(page.getByRole('table')).not.toBeInTheDocument()
  const card = screen.container.querySelector('[data-slot=stacked-table] > *')
  expect([...(card?.querySelectorAll('p, dt, dd') ?? [])].map((part) => part.textContent)).toEqual([
    'Aspirin',
    'Dose',
    '81 mg',
    'Route',
    'oral',
  ])
})

test('an answer that grows draws only its end anew', async () => {
  const screen = await render(<AnswerMarkdown text={'First\n\nSec'} isBeingWritten />)
  const first = screen.getByText('First').element()
  const changes: MutationRecord[] = []
  const observer = new MutationObserver((records) => changes.push(...records))
  observer.observe(first, { subtree: true, childList: true, characterData: true, attributes: true })
  await screen.rerender(<AnswerMarkdown text={'First\n\nSecond\n\nThird'} isBeingWritten />)
  await expect.element(screen.getByText('Third')).toBeVisible()
  expect(screen.getByText('First').element()).toBe(first)
  expect(changes).toEqual([])
})
