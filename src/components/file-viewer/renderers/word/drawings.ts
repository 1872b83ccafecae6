import { all, brightnessOf, make, valueOf } from './xml'

/** Words of theirs are kept in files of their own, which the renderer doesn't read. */
const KEPT_ELSEWHERE = 'altChunk, subDoc, graphicData > chart, graphicData > relIds'

/** Where the text doesn't make room for them, they would lie over its words. */
const IN_FRONT = ':has(> anchor:not([behindDoc="1"], [behindDoc="true"]) > wrapNone)'

/** Text boxes follow the paragraph that they hang on, and pictures stand where they hang, also those of older programs. */
export function writeDrawings(xml: Document): void {
  for (const twofold of all(xml, 'AlternateContent')) {
    const newer = twofold.querySelector(':scope > Choice')
    const older = twofold.querySelector(':scope > Fallback')
    const shown = newer?.querySelector('txbxContent, pic, t') ? newer : (older ?? newer)
    twofold.replaceWith(...(shown?.childNodes ?? []))
  }
  if (xml.querySelector(KEPT_ELSEWHERE)) throw new Error('The document shows other files')
  // From the last to the first, so that those of one paragraph keep their order.
  for (const words of all(xml, 'txbxContent').toReversed()) {
    // The dark ground of a box stays behind.
    for (const color of all(words, 'rPr > color'))
      if ((brightnessOf(valueOf(color)) ?? 0) > 180) color.remove()
    words.closest('p')?.after(...words.childNodes)
    words.remove()
  }
  for (const words of all(xml, 'textpath')) {
    words.closest('pict')?.after(make(xml, 't', {}, valueOf(words, 'string') ?? ''))
  }
  // What still holds words is left for the comparison to find.
  const others = `drawing:not(:has(t)):is(:not(:has(graphicData > pic)), ${IN_FRONT})`
  for (const drawing of all(xml, others)) {
    showPictures(drawing, all(drawing, 'pic'))
  }
  for (const drawing of all(xml, 'pict:has(imagedata):not(:has(t)), object:not(:has(t))')) {
    showPictures(
      drawing,
      all(drawing, 'imagedata').map((picture) => pictureOf(xml, picture)),
    )
  }
}

const showPictures = (drawing: Element, pictures: Element[]) => {
  const xml = drawing.ownerDocument
  const place = (picture: Element) =>
    make(
      xml,
      'drawing',
      {},
      make(xml, 'inline', {}, make(xml, 'graphic', {}, make(xml, 'graphicData', {}, picture))),
    )
  drawing.replaceWith(...pictures.map(place))
}

const EMU: Record<string, number> = { pt: 12_700, in: 914_400, cm: 360_000, mm: 36_000, px: 9_525 }

function pictureOf(xml: Document, data: Element): Element {
  const style = valueOf(data.closest('shape, rect'), 'style') ?? ''
  const sizeOf = (side: string) => {
    const [, size, unit = ''] = new RegExp(`(?:^|;)\\s*${side}:\\s*([\\d.]+)(\\w+)`).exec(style) ?? []
    return Math.round(Number(size) * (EMU[unit] ?? 0))
  }
  const [cx, cy] = [sizeOf('width'), sizeOf('height')]
  const size = cx && cy ? [make(xml, 'xfrm', {}, make(xml, 'ext', { cx, cy }))] : []
  const blip = make(xml, 'blip', { embed: valueOf(data, 'id') ?? valueOf(data, 'pict') ?? '' })
  return make(xml, 'pic', {}, make(xml, 'blipFill', {}, blip), make(xml, 'spPr', {}, ...size))
}
