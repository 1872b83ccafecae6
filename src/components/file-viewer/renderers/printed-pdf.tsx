import type { PDFDocumentProxy } from 'pdfjs-dist'
import { useEffect, useRef } from 'react'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { drawPdfPage } from './draw-pdf-page'

/** Letters are as sharp as on most printers when they have 200 points an inch. */
const SHEET = { width: 800, pointsPerPixel: 2 }

/**
 * The pages of a document for paper. On the screen only those near the window are drawn, and a browser that prints waits
 * for no others. So somebody who presses Ctrl+P first has all of them drawn, one by one, and kept as pictures: as they
 * are drawn, a record of a thousand pages would fit into no memory.
 */
export function PrintedPdf({ document: pdf }: { document: PDFDocumentProxy }) {
  const sheets = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const shown = new AbortController()
    const { signal } = shown
    let isPreparing = false

    async function printAll() {
      isPreparing = true
      const notice = toast.loading(t('fileViewer.preparingPrint'))
      try {
        const drawn: HTMLElement[] = []
        for (let number = 1; number <= pdf.numPages; number += 1)
          drawn.push(await drawSheet(pdf, number, signal))
        sheets.current?.replaceChildren(...drawn)
      } finally {
        isPreparing = false
        toast.dismiss(notice)
      }
      signal.throwIfAborted()
      window.print()
    }

    const onKeyDown = (event: KeyboardEvent) => {
      const isPrint = (event.metaKey || event.ctrlKey) && event.key.toLowerCase() === 'p'
      if (!isPrint || sheets.current?.hasChildNodes()) return
      event.preventDefault()
      if (!isPreparing) printAll().catch(() => {}) // the file was closed
    }
    window.addEventListener('keydown', onKeyDown, { signal })
    return () => shown.abort()
  }, [pdf])
  return <div ref={sheets} className="peer hidden print:not-empty:block" />
}

async function drawSheet(document: PDFDocumentProxy, number: number, signal: AbortSignal) {
  const name = t('fileViewer.page', { number })
  const canvas = await drawPdfPage({ document, number, ...SHEET, signal }).then(
    (drawn) => drawn.canvas,
    () => null,
  )
  signal.throwIfAborted()
  if (!canvas) return missingPage(`${name}: ${t('fileViewer.previewFailed.title')}`)
  const picture = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.9))
  canvas.width = 0 // gives its memory back at once
  const sheet = new Image()
  sheet.alt = name
  if (picture) sheet.src = URL.createObjectURL(picture)
  signal.addEventListener('abort', () => URL.revokeObjectURL(sheet.src))
  await sheet.decode()
  return sheet
}

function missingPage(text: string) {
  const notice = document.createElement('p')
  notice.textContent = text
  return notice
}
