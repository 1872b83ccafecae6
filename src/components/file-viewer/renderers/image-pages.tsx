import { useState } from 'react'
import { t } from '@/i18n'
import { askWorker } from '@/utils/ask-worker'
import type { RendererProps } from './renderer-props'
import type { TiffQuestion } from './tiff.worker'
import { useReading, type ReadContent } from './use-reading'

const TIFF_MAGIC = new Set(['49492a00', '4d4d002a'])

/** Addresses of the pages. Scanners name TIFFs as they like, so the first bytes decide. */
const decodeImagePages: ReadContent<string[]> = async (blob, { isCompact, signal }) => {
  const start = new Uint8Array(await blob.slice(0, 4).arrayBuffer())
  const magic = Array.from(start, (byte) => byte.toString(16).padStart(2, '0')).join('')
  const pages = TIFF_MAGIC.has(magic) ? await decodeTiff(blob, isCompact, signal) : [blob]
  signal.throwIfAborted()
  const addresses = pages.map((page) => URL.createObjectURL(page))
  signal.addEventListener('abort', () => addresses.forEach((address) => URL.revokeObjectURL(address)))
  return addresses
}

async function decodeTiff(blob: Blob, isCompact: boolean, signal: AbortSignal) {
  const question: TiffQuestion = { file: await blob.arrayBuffer(), maxPages: isCompact ? 1 : Infinity }
  const worker = new Worker(new URL('./tiff.worker.ts', import.meta.url), { type: 'module' })
  return askWorker<Blob[]>(worker, question, signal)
}

export function ImagePages({ blob, isCompact, width, loading, fallback }: RendererProps) {
  const reading = useReading(blob, isCompact, decodeImagePages)
  const [isBroken, setBroken] = useState(false)
  if (reading.status === 'working') return loading
  if (reading.status === 'failed' || isBroken) return fallback
  return (
    <div className="grid justify-items-center gap-4">
      {reading.content.map((address, index) => (
        <img
          key={address}
          src={address}
          alt={t('fileViewer.page', { number: index + 1 })}
          className="h-auto bg-white-100 shadow-md"
          style={{ maxWidth: width }}
          onError={() => setBroken(true)}
        />
      ))}
    </div>
  )
}
