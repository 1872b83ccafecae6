import { expect, test } from 'vitest'
import { linesOfHtml } from './html-lines'
import { selectedHtml } from './selected-html'

const TEXT =
  '<ol start="3"><li>Aspirin<ol><li>now</li><li>later</li></ol></li><li>Iron</li></ol>' +
  '<button>Copy</button><p>4×10<sup>9</sup>/L, <s>10 mg</s> 5 mg</p>' +
  '<div hidden>Na 140</div><table><tr><th>Test</th><th>Now</th><th>Range</th></tr>' +
  '<tr><td>Na</td><td>140</td><td>136–145</td></tr><tr><td>K</td><td></td><td>3.5–5</td></tr></table>' +
  '<p style="display: flex"><span>Ca</span><span>2.4</span></p>' +
  '<ol style="list-style: none"><li>First</li><li>Second</li></ol>' +
  '<ul style="list-style: none"><li><input type="checkbox" checked disabled> ECG done</li>' +
  '<li><input type="checkbox" disabled> Call Ann</li></ul>' +
  '<pre><b>Drug</b>     Noon    Night\n  Iron           <b>20 mg</b></pre>' +
  '<ol start="8"><li>Zinc</li><li></li><li>Rest</li></ol>'

test.each([
  ['Aspirin', '5 mg', '3. Aspirin\n    1. now\n    2. later\n4. Iron\n4×10^9/L, ~~10 mg~~ 5 mg'],
  ['Iron', '10 mg', '4. Iron\n4×10^9/L, ~~10 mg~~'],
  ['later', 'Iron', '3.\n    2. later\n4. Iron'],
  ['now', 'later', '1. now\n2. later'],
  ['Iron', 'Iron', 'Iron'],
  ['10 mg', '10 mg', '~~10 mg~~'],
  ['5 mg', 'Now', '5 mg\nTest · Now'],
  ['140', '136–145', '140 · 136–145'],
  ['140', '3.5–5', '– · 140 · 136–145\nK · – · 3.5–5'],
  ['Na', 'K', 'Na · 140 · 136–145\nK'],
  ['Ca', 'Second', 'Ca 2.4\nFirst\nSecond'],
  ['ECG done', 'Call Ann', '[x] ECG done\n[ ] Call Ann'],
  ['Zinc', 'Rest', '8. Zinc\n10. Rest'],
  ['Drug', '20 mg', 'Drug     Noon    Night\n  Iron           20 mg'],
])('from "%s" to "%s" a selection reads as it is shown', (first, last, text) => {
  document.body.innerHTML = TEXT
  const nodes = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  const range = document.createRange()
  while (nodes.nextNode()) {
    const { currentNode: node } = nodes
    if (node.textContent?.trim() === first) range.setStart(node, 0)
    if (node.textContent?.trim() === last) range.setEnd(node, node.textContent.length)
  }
  getSelection()?.removeAllRanges()
  getSelection()?.addRange(range)
  expect(linesOfHtml(selectedHtml())).toBe(text)
})
