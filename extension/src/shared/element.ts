type Child = Node | string | false | null | undefined

/** An element with its attributes and content. Texts stay texts: nothing is read as markup. */
export function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  attributes: Readonly<Record<string, string>>,
  ...content: Child[]
): HTMLElementTagNameMap[Tag] {
  return fill(document.createElement(tag), attributes, content)
}

/** The same for a part of a drawing. */
export const shape = (
  tag: keyof SVGElementTagNameMap,
  attributes: Readonly<Record<string, string>>,
  ...content: Child[]
): SVGElement => fill(document.createElementNS('http://www.w3.org/2000/svg', tag), attributes, content)

function fill<Made extends Element>(
  made: Made,
  attributes: Readonly<Record<string, string>>,
  content: Child[],
) {
  for (const [name, value] of Object.entries(attributes)) made.setAttribute(name, value)
  made.append(...content.filter((child) => child !== false && child !== null && child !== undefined))
  return made
}
