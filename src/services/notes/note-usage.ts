import { apiClient } from '@/config/backend/api'
import { useDomainMutation } from '@/config/queries/domain-hooks'
import { APP_VERSION } from '@/config/environment/env'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { getOperatingSystem } from '@/utils/client-environment'

export const NOTE_USAGE_ACTION = {
  CopyFull: 'copy_full',
  CopySection: 'copy_section',
  /** A selection copied by hand. */
  CopyManual: 'copy_manual',
  Export: 'export',
} as const

interface NoteUsage {
  noteId: number
  action: (typeof NOTE_USAGE_ACTION)[keyof typeof NOTE_USAGE_ACTION]
  /** Only for the copy of a section. */
  sectionName?: string
}

/** Tells the backend what became of a note. Nobody waits for it, and it never signs anybody out. */
async function trackNoteUsage({ noteId, ...usage }: NoteUsage) {
  const facts = { os: getOperatingSystem(), appVersion: APP_VERSION }
  await apiClient.post(`notes/${noteId}/usages`, toSnakeCaseKeys({ ...usage, ...facts }), {
    skipAuthRedirect: true,
  })
}

export const useTrackNoteUsage = () => useDomainMutation(trackNoteUsage)
