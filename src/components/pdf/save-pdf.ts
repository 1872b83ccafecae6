import { desktopBridge } from '@/config/environment/desktop-bridge'

const RELEASE_AFTER_MS = 60_000

/** Where the shell asks for a place, the user may also decide against it. */
type SavedPdf = 'saved' | 'canceled'

/** Throws when the file cannot be written. */
export async function savePdfBlob(blob: Blob, fileName: string): Promise<SavedPdf> {
  const shell = desktopBridge()
  if (!shell) {
    download(blob, fileName)
    return 'saved'
  }
  const { canceled, success } = await shell.openPdf(new Uint8Array(await blob.arrayBuffer()), fileName)
  if (canceled) return 'canceled'
  if (!success) throw new Error('The shell did not write the PDF')
  return 'saved'
}

function download(blob: Blob, fileName: string) {
  const address = URL.createObjectURL(blob)
  const link = document.createElement('a')
  link.href = address
  link.download = fileName
  link.click()
  // The browser reads the file after this click, on a busy machine much later.
  setTimeout(() => URL.revokeObjectURL(address), RELEASE_AFTER_MS)
}

/** Systems refuse these signs in the names of files. */
export const buildPdfFileName = (documentType: string, name: string) =>
  `${['Halvend', documentType, name]
    .join(' - ')
    .replaceAll(/[/\\?%*:|"<>]/g, '-')
    .trim()}.pdf`
