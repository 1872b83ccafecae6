import type { AnnotationDraft, AnnotationTarget } from '@/services/notes'
import { placeBox, placeButton, type ButtonPlacement, type Rectangle } from './placement'
import type { AnnotationSurface } from './surface'
import { lineHeightOf, nextBlockTop, visibleTop } from './surroundings'

/** Text that an instruction could be about. All places are relative to the layer. */
export interface ChosenText {
  draft: AnnotationDraft
  marks: Pick<DOMRect, 'left' | 'top' | 'width' | 'height'>[]
  button: ButtonPlacement
}

export function chooseText(
  layer: HTMLElement,
  surface: AnnotationSurface,
  target: AnnotationTarget,
  { anchor, pointer }: { anchor: Rectangle | undefined; pointer: { x: number; y: number } },
): ChosenText {
  const corner = layer.getBoundingClientRect()
  const rectangles = surface.rectangles()
  const block = surface.block()
  const box = placeBox({ rectangles, anchor, pointer, windowHeight: window.innerHeight })
  const button = placeButton({
    rectangles,
    lineHeight: lineHeightOf(block),
    blockTop: block?.getBoundingClientRect().top ?? Infinity,
    nextBlockTop: nextBlockTop(block, layer),
    visibleTop: visibleTop(layer),
    column: corner,
    box,
  })
  const inLayer = <Place extends { x: number; y: number }>(place: Place): Place => ({
    ...place,
    x: place.x - corner.left,
    y: place.y - corner.top,
  })
  return {
    draft: { ...target, position: inLayer(box), sectionId: slotOf(layer, surface.sectionId) },
    marks: rectangles.map(({ left, top, width, height }) => ({
      left: left - corner.left,
      top: top - corner.top,
      width,
      height,
    })),
    button: inLayer(button),
  }
}

const slotOf = (layer: HTMLElement, sectionId: number | undefined) =>
  layer.querySelector(`[data-ai-slot="${sectionId}"]`) ? sectionId : undefined
