import type { PDFDocumentProxy } from 'pdfjs-dist'
import { useEffect, useState } from 'react'
import { t } from '@/i18n'
import { watchNearness } from '@/utils/watch-nearness'

/** Browsers draw nothing on larger ones. */
const MAX_CANVAS_POINTS = 2 ** 24

type PdfPageProps = {
  document: PDFDocumentProxy
  number: number
  width: number
  /** Keeps the place of a page that has not been drawn. */
  usualShape: number
}

/** Drawn while it is near the window, so that a record of a thousand pages takes no more memory than one of ten. */
export function PdfPage({ document, number, width, usualShape }: PdfPageProps) {
  const [place, setPlace] = useState<HTMLElement | null>(null)
  const [shape, setShape] = useState(usualShape)
  const isNear = useIsNear(place)

  useEffect(() => {
    if (!isNear || !place) return undefined
    const shown = new AbortController()
    drawPage({ document, number, width, signal: shown.signal }).then(
      ({ canvas, shape }) => {
        if (shown.signal.aborted) return
        setShape(shape)
        place.replaceChildren(canvas)
      },
      () => {
        if (!shown.signal.aborted) place.textContent = t('fileViewer.previewFailed.title')
      },
    )
    return () => shown.abort()
  }, [document, number, width, isNear, place])

  useEffect(() => {
    if (!isNear) place?.replaceChildren()
  }, [isNear, place])

  return (
    <div
      ref={setPlace}
      role="img"
      aria-label={t('fileViewer.page', { number })}
      className="grid place-items-center overflow-hidden bg-white-100 text-sm text-[black] shadow-md [&>canvas]:size-full"
      style={{ width, height: width * shape }}
    />
  )
}

function useIsNear(element: HTMLElement | null) {
  const [isNear, setNear] = useState(false)
  useEffect(() => (element ? watchNearness(element, '100% 0px', setNear) : undefined), [element])
  return isNear
}

type Drawing = Pick<PdfPageProps, 'document' | 'number' | 'width'> & { signal: AbortSignal }

async function drawPage({ document: pdf, number, width, signal }: Drawing) {
  const page = await pdf.getPage(number)
  signal.throwIfAborted()
  const natural = page.getViewport({ scale: 1 })
  const shape = natural.height / natural.width
  const sharpness = Math.min(devicePixelRatio, Math.sqrt(MAX_CANVAS_POINTS / (width * width * shape)))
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
