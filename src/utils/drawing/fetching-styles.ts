/**
 * What a style could fetch, which would tell a server that somebody looks at it. Choices between pictures may name one
 * without `url`.
 */
export const FETCHING_STYLE = /url\((?!"?data:)|(image|image-set|src|cross-fade)\(/i

/** The browser does not read custom properties, so they may hold no calls at all. */
export function dropFetchingStyles(style: CSSStyleDeclaration) {
  for (const name of Array.from(style)) {
    const value = style.getPropertyValue(name)
    if (name.startsWith('--') ? /[(\\]/.test(value) : FETCHING_STYLE.test(value)) style.removeProperty(name)
  }
}
