import type { PDFDocumentProxy } from 'pdfjs-dist'

/** Browsers draw nothing on larger ones. */
const MAX_CANVAS_POINTS = 2 ** 24

interface Drawing {
  document: PDFDocumentProxy
  /** From 1 on. */
  number: number
  width: number
  /** Of the screen, or of the paper. */
  pointsPerPixel: number
  signal: AbortSignal
}

/** Fails where something of the page would be missing. */
export async function drawPdfPage({ document: pdf, number, width, pointsPerPixel, signal }: Drawing) {
  const page = await pdf.getPage(number)
  signal.throwIfAborted()
  const natural = page.getViewport({ scale: 1 })
  const shape = natural.height / natural.width
  const sharpness = Math.min(pointsPerPixel, Math.sqrt(MAX_CANVAS_POINTS / (width * width * shape)))
  const viewport = page.getViewport({ scale: (width / natural.width) * sharpness })
  const canvas = document.createElement('canvas')
  canvas.width = Math.floor(viewport.width)
  canvas.height = Math.floor(viewport.height)
  const drawing = page.render({ canvas, viewport })
  signal.addEventListener('abort', () => drawing.cancel())
  await drawing.promise
  // What it could not read the library leaves out: a scan would be a white page, and letters would be missing.
  const isBroken = [...page.objs, ...page.commonObjs].some(
    ([, part]) => part === null || typeof part === 'string',
  )
  if (isBroken) throw new Error('The page lacks pictures or letters')
  return { canvas, shape }
}
