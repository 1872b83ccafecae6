import { useState, type KeyboardEvent, type MouseEvent, type RefObject } from 'react'
import { chooseText, type ChosenText } from '../selection/chosen-text'
import { surfaceAt } from '../selection/surface'

interface TextChoiceOptions {
  /** Lies over the note, and gets the handlers. */
  layer: RefObject<HTMLElement | null>
  isEditing: boolean
  isBusy: boolean
  onChoose: (chosen: ChosenText) => void
}

/** What an instruction will be about: selected words are offered first; Ctrl and K chooses them, or the line, at once. */
export function useTextChoice({ layer, isEditing, isBusy, onChoose }: TextChoiceOptions) {
  const [offered, setOffered] = useState<ChosenText | null>(null)
  // The next edit begins without the words that were selected in this one.
  if (!isEditing && offered) setOffered(null)

  function choose(chosen: ChosenText) {
    setOffered(null)
    onChoose(chosen)
  }

  function selectedText(target: EventTarget, pointer: { x: number; y: number }): ChosenText | null {
    const surface = layer.current && !isBusy && surfaceAt(layer.current, target)
    const fragment = surface && surface.fragment()
    if (!layer.current || !fragment) return null
    const anchor = surface.block()?.getBoundingClientRect()
    return chooseText(layer.current, surface, fragment, { anchor, pointer })
  }

  function onKeyDown(event: KeyboardEvent) {
    setOffered(null)
    const isShortcut = (event.metaKey || event.ctrlKey) && event.key.toLowerCase() === 'k'
    const surface = layer.current && !isBusy && isShortcut && surfaceAt(layer.current, event.target)
    if (!layer.current || !surface) return
    event.preventDefault()
    const target = surface.fragment() ?? surface.line()
    if (!target) return
    const anchor = (event.target instanceof Element ? event.target : layer.current).getBoundingClientRect()
    const pointer = { x: anchor.left, y: anchor.bottom }
    choose(chooseText(layer.current, surface, target, { anchor, pointer }))
  }

  return {
    /** The selected words, as long as the button stands beside them. */
    offered,
    choose,
    handlers: {
      onMouseDown: () => setOffered(null),
      // A click into selected words takes the selection away only after this event.
      onMouseUp: ({ target, clientX: x, clientY: y }: MouseEvent) => {
        setTimeout(() => setOffered(selectedText(target, { x, y })))
      },
      onKeyDown,
    },
  }
}
