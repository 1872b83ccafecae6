import { desktopBridge } from '@/config/environment/desktop-bridge'
import { saveBlobAsFile } from '@/utils/files/save-blob-as-file'

/** Where the shell asks for a place, the user may also decide against it. */
type SavedPdf = 'saved' | 'canceled'

/** Throws when the file cannot be written. */
export async function savePdfBlob(blob: Blob, fileName: string): Promise<SavedPdf> {
  const shell = desktopBridge()
  if (!shell) {
    await saveBlobAsFile(blob, fileName)
    return 'saved'
  }
  const { canceled, success } = await shell.openPdf(new Uint8Array(await blob.arrayBuffer()), fileName)
  if (canceled) return 'canceled'
  if (!success) throw new Error('The shell did not write the PDF')
  return 'saved'
}

/** Systems refuse these signs in the names of files. */
export const buildPdfFileName = (documentType: string, name: string) =>
  `${['Halvend', documentType, name]
    .join(' - ')
    .replaceAll(/[/\\?%*:|"<>]/g, '-')
    .trim()}.pdf`
