import { Extension, InputRule, wrappingInputRule } from '@tiptap/react'

/**
 * Typed at the start of a line, "- " and "1. " begin a list. No other sign turns into a format: "> 38 °C", "+ Murphy
 * sign" and "3. Call on Monday" stay as they are. Nor does a minus that answers the plus in the line above.
 */
export const ListStarts = Extension.create({
  name: 'listStarts',
  addInputRules() {
    const { bulletList, orderedList } = this.editor.schema.nodes
    if (!bulletList || !orderedList) return []
    const bullet = wrappingInputRule({ find: /^-\s$/, type: bulletList })
    return [
      new InputRule({
        find: bullet.find,
        handler: (typed) => {
          const { $from } = typed.state.selection
          const lineAbove = $from.node(-1).maybeChild($from.index(-1) - 1)
          return lineAbove && /^\s*[+-]\s/.test(lineAbove.textContent) ? null : bullet.handler(typed)
        },
      }),
      wrappingInputRule({ find: /^1\.\s$/, type: orderedList }),
    ]
  },
})
