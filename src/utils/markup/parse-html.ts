/** Reads HTML without a page around it: nothing in it runs or loads. */
export function parseHtml(html: string): HTMLElement {
  const { body } = document.implementation.createHTMLDocument('')
  body.innerHTML = html
  return body
}
