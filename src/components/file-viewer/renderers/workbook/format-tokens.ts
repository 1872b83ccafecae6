/** Quoted, escaped, and what only keeps room or fills it. Brackets name colours, languages and conditions. */
const LITERAL = String.raw`"[^"]*"|[\\_*].|\[(?![hms]+\])[^\]]*\]`
export const LITERALS = new RegExp(LITERAL, 'gsi')
const SECTIONS = new RegExp(`(?:${LITERAL}|[^;])+|(?<=;|^)(?=;|$)`, 'gsi')
const TOKENS = new RegExp(`${LITERAL}|general|.`, 'gsi')

export const sectionsOf = (format: string): string[] => format.match(SECTIONS) ?? []
export const tokensOf = (code: string): string[] => code.match(TOKENS) ?? []
