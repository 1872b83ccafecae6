import type { AnnotationTarget } from '@/services/notes'
import { bodySurface } from './body-surface'
import { sectionSurface } from './section-surface'

/** A text that is being edited, as far as instructions about a part of it need to know. */
export interface AnnotationSurface {
  /** Missing where the surface is no section. */
  sectionId?: number
  /** The selected words. */
  fragment: () => AnnotationTarget | undefined
  /** The block with the caret. */
  line: () => AnnotationTarget | undefined
  /** Of the selection, in the window; none for a caret. */
  rectangles: () => DOMRect[]
  block: () => Element | undefined
}

/** What somebody works in who presses a key or the mouse there; undefined for other fields. */
export function surfaceAt(layer: HTMLElement, target: EventTarget | null): AnnotationSurface | undefined {
  if (!(target instanceof HTMLTextAreaElement)) return bodySurface(layer)
  const { sectionId } = target.dataset
  return sectionId === undefined ? undefined : sectionSurface(target, Number(sectionId))
}
