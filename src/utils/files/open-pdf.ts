import { getDocument, GlobalWorkerOptions, type PDFDocumentProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'

// The build for older browsers, since practices keep theirs for years. Import this module only when a PDF is there.

const CLOSING_MS = 1_000
/** About a wall chart at 300 dpi. Larger pictures are left out: a few bytes in a file can claim to be one. */
const MAX_PICTURE_POINTS = 2 ** 27

/** Character maps, fonts and picture decoders: each is fetched when a document needs it. */
const SUPPLIES = import.meta.glob<string>(
  [
    '/node_modules/pdfjs-dist/cmaps/*.bcmap',
    '/node_modules/pdfjs-dist/standard_fonts/*.{pfb,ttf}',
    '/node_modules/pdfjs-dist/wasm/*.wasm',
  ],
  { query: '?url', import: 'default', eager: true },
)
const addressByName = new Map(
  Object.entries(SUPPLIES).map(([path, address]) => [path.slice(path.lastIndexOf('/') + 1), address]),
)

class Supplies {
  async fetch({ filename }: { filename: string }) {
    const address = addressByName.get(filename)
    if (!address) throw new Error(`PDFs cannot have ${filename}`)
    return new Uint8Array(await (await fetch(address)).arrayBuffer())
  }
}

/** The document stays open until the signal ends. Fails when it is damaged or locked by a password. */
export async function openPdf(file: Blob, signal: AbortSignal): Promise<PDFDocumentProxy> {
  const data = new Uint8Array(await file.arrayBuffer())
  signal.throwIfAborted()
  // A thread of its own, so that a document that keeps it busy for ever can be stopped.
  const thread = new Worker(new URL('pdfjs-dist/legacy/build/pdf.worker.min.mjs', import.meta.url), {
    type: 'module',
  })
  GlobalWorkerOptions.workerPort = thread // the next document takes it
  const opening = getDocument({
    data,
    BinaryDataFactory: Supplies,
    useWorkerFetch: false,
    isEvalSupported: false,
    maxImageSize: MAX_PICTURE_POINTS,
    verbosity: 0,
  })
  return new Promise((resolve, reject) => {
    signal.addEventListener('abort', () => {
      reject(signal.reason)
      void opening.destroy()
      setTimeout(() => thread.terminate(), CLOSING_MS)
    })
    opening.promise.then(resolve, reject)
  })
}
