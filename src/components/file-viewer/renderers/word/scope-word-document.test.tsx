import { expect, test } from 'vitest'
import { scopeWordDocument } from './scope-word-document'

test('a letter from outside keeps its words and looks, and reaches nothing but its own pages', () => {
  const body = document.createElement('div')
  body.innerHTML = `
    <section style="width: 600px; font-family: Calibri">
      <a href="https://example.org/guide">web</a><a href="mailto:cole@clinic.example">mail</a>
      <a href="javascript:alert(1)">script</a><a href="/api/auth/logout">ours</a><a href="#top">inside</a>
      <img src="data:image/png;base64,AA=="><img src="https://elsewhere.invalid/seen.png">
      <p id="root" style="color: red; background: url(https://elsewhere.invalid/seen.png)">text</p>
      <script>alert(1)</script>
    </section>`
  const styles = document.createElement('div')
  styles.innerHTML = `<style>
    :root { --own: #ff0000; } .docx p { color: #000; font-family: Calibri; }
    .x { color: red; } body { display: none; } .docx i { background: url(https://elsewhere.invalid/seen.png); }
  </style>`
  const styleSheet = document.createElement('style')
  styleSheet.textContent = scopeWordDocument({ body, styles, scope: 'docx-scope' })

  const links = [...body.querySelectorAll('a')]
  expect(
    links.map((link) => [link.textContent, link.getAttribute('href'), link.getAttribute('rel')]),
  ).toEqual([
    ['web', 'https://example.org/guide', 'noopener noreferrer'],
    ['mail', 'mailto:cole@clinic.example', 'noopener noreferrer'],
    ['script', null, null],
    ['ours', null, null],
    ['inside', null, null],
  ])
  expect([...body.querySelectorAll('img')].map(({ src }) => src)).toEqual(['data:image/png;base64,AA==', ''])
  expect(body.querySelector('script, #root')).toBeNull()
  expect(body.querySelector('p')?.style.color).toBe('red')
  expect(body.querySelector('section')?.style.fontFamily).toBe('Calibri, var(--font-text)')

  body.className = 'docx docx-scope'
  document.body.append(styleSheet, body)
  expect(getComputedStyle(document.body).display).toBe('block')
  expect(getComputedStyle(body).getPropertyValue('--own')).toBe('#ff0000')
  expect(body.innerHTML + styleSheet.textContent).not.toContain('elsewhere')
})
