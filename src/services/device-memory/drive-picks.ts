/**
 * The backend lists a Google Drive file some time after it was picked. Until then the page adds it itself.
 */

export interface PickedDriveFile {
  id: string
  name: string
  mimeType: string
  webUrl: string
}

const DRIVE_PICK_MEMORY_MS = 2 * 60_000

const picks = new Map<string, { file: PickedDriveFile; pickedAt: number }>()

export function recordDrivePicks(files: { id: string; name: string }[]) {
  for (const { id, name } of files) {
    const webUrl = `https://drive.google.com/file/d/${encodeURIComponent(id)}/view`
    picks.set(id, { file: { id, name, mimeType: '', webUrl }, pickedAt: Date.now() })
  }
}

/** The listed files, then those picked lately that the list lacks. */
export function withRecentDrivePicks<File extends { id: string }>(
  listed: File[],
): (File | PickedDriveFile)[] {
  for (const [id, { pickedAt }] of picks) {
    if (Date.now() - pickedAt > DRIVE_PICK_MEMORY_MS) picks.delete(id)
  }
  const listedIds = new Set(listed.map((file) => file.id))
  const missing = [...picks.values()].filter(({ file }) => !listedIds.has(file.id))
  return [...listed, ...missing.map(({ file }) => file)]
}

export const clearDrivePicks = () => picks.clear()
