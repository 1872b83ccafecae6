import { createStore } from 'zustand'
import {
  createUploadQueue,
  uploadChatAttachment,
  type UploadItem,
  type UploadQueue,
} from '@/services/file-upload'
import { invalidatePatientFiles } from '@/services/patient-files'
import { trackUploadFailed } from './attachment-events'
import type { AttachedFile } from './attachment-item'
import { dropSavedCopy } from './drop-saved-copy'

export type QueuedAttachment = UploadItem<AttachedFile>

/** What the screen knows about its draft. It may change while files are uploaded. */
export interface DraftScreen {
  /** Makes the chat when there is none yet; null when that failed. */
  getChatId: () => Promise<number | null>
  /** Whose files the attachments also join. */
  savePatientId: number | null
}

interface DraftState {
  items: readonly QueuedAttachment[]
  /** Items that go out with a message at this moment, and are out of sight. */
  sentIds: ReadonlySet<string>
  /** So many files are allowed, and the last ones attached were more. */
  refusedLimit: number | null
}

const EMPTY_DRAFT: DraftState = { items: [], sentIds: new Set(), refusedLimit: null }
export const emptyDraftState = createStore(() => EMPTY_DRAFT)

/** The files of one unsent message. They are uploaded as soon as they are attached. */
export class AttachmentDraft {
  readonly state = createStore(() => EMPTY_DRAFT)
  readonly neverSaved = new WeakSet<File>()
  readonly queue: UploadQueue<AttachedFile> = createUploadQueue<AttachedFile>({
    uploadFile: async (file, onProgress) => {
      const chatId = await this.askForChat()
      const patientId = this.savesToPatient(file) ? this.screen.savePatientId : null
      const { signal } = this.uploads
      return { ...(await uploadChatAttachment({ chatId, file, patientId, onProgress, signal })), patientId }
    },
    onChange: (items) => {
      reportFailures(this.state.getState().items, items)
      this.state.setState({ items })
    },
    onUploaded: refreshSaved,
    onOrphaned: (file) => {
      refreshSaved(file)
      dropSavedCopy(file)
    },
  })
  private screen: DraftScreen
  private readonly uploads = new AbortController()
  private chatId: Promise<number | null> | null = null

  constructor(screen: DraftScreen) {
    this.screen = screen
  }

  updateScreen(screen: DraftScreen) {
    this.screen = screen
  }

  abandon() {
    this.uploads.abort()
    this.queue.clear()
  }

  savesToPatient(file: File): boolean {
    return this.screen.savePatientId !== null && !this.neverSaved.has(file)
  }

  /** All uploads of the draft share one answer; after a failure the next one asks again. */
  private async askForChat(): Promise<number> {
    const asked = (this.chatId ??= this.screen.getChatId())
    const id = await asked.catch(() => null)
    if (id !== null) return id
    if (this.chatId === asked) this.chatId = null
    throw new Error('The chat could not be created')
  }
}

function refreshSaved({ savedOnUpload }: AttachedFile) {
  if (savedOnUpload) invalidatePatientFiles()
}

function reportFailures(before: readonly QueuedAttachment[], now: readonly QueuedAttachment[]) {
  const failedBefore = new Set(
    before.filter(({ status }) => status === 'error').map(({ localId }) => localId),
  )
  for (const item of now) {
    if (item.status === 'error' && !failedBefore.has(item.localId)) trackUploadFailed(item.file, item.error)
  }
}
