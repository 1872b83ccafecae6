const RELEASE_AFTER_MS = 60_000

export function saveBlobAsFile(blob: Blob, name: string): void {
  const address = URL.createObjectURL(blob)
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.click()
  // The browser reads the file after this click, on a busy machine much later.
  setTimeout(() => URL.revokeObjectURL(address), RELEASE_AFTER_MS)
}
