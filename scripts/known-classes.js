// Plain JavaScript, because the linter loads it by itself.
// Finds class names that give nothing: the theme has fewer sizes and corners than the library it is built with.
import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { dirname, relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import { __unstable__loadDesignSystem as loadDesignSystem } from 'tailwindcss'

const THEME = fileURLToPath(new URL('../src/components/kit/foundations/theme.css', import.meta.url))

/** Marks for other classes, for session replays and for tests. */
const MARKS = /^(group|peer)(\/|$)|^(ph|wp)-|^dark$/

const theme = await loadDesignSystem(await readFile(THEME, 'utf8'), {
  base: dirname(THEME),
  async loadStylesheet(id, base) {
    const path = createRequire(`${base}/`).resolve(id === 'tailwindcss' ? 'tailwindcss/index.css' : id)
    const content = await readFile(path, 'utf8')
    return { path, base: dirname(path), content }
  },
})

const known = new Map()

function isKnown(name) {
  if (!known.has(name)) known.set(name, MARKS.test(name) || theme.candidatesToCss([name])[0] !== null)
  return known.get(name)
}

/**
 * @param {string} text as it stands in the code
 * @param {boolean} isClassName whether it can be nothing else; otherwise most of its words tell
 * @returns {string[]} the class names in it that give nothing
 */
export function unknownClasses(text, isClassName) {
  const names = text.split(/\s+/).filter(Boolean)
  const unknown = names.filter((name) => !isKnown(name))
  return isClassName || unknown.length * 2 < names.length ? unknown : []
}

function create(context) {
  if (!relative(context.cwd, context.filename).startsWith('src')) return {}
  const check = (node, text) => {
    const isClassName = node.parent.type === 'JSXAttribute' && /className$/i.test(node.parent.name.name)
    const names = unknownClasses(text, isClassName)
    if (names.length > 0) context.report({ node, message: `No such class in the theme: ${names.join(', ')}` })
  }
  return {
    Literal: (node) => typeof node.value === 'string' && check(node, node.value),
    TemplateElement: (node) => check(node, node.value.cooked),
  }
}

export default { meta: { name: 'classes' }, rules: { 'known-classes': { create } } }
