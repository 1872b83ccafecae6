import type { AxiosRequestConfig } from 'axios'
import { readRecord, type ReadOptions } from '@/config/backend/answers'
import { apiClient, isUnauthorizedError } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { layMemory, saveEdit } from '@/config/forms/edits'
import {
  currentUserSchema,
  entitlementsSchema,
  type CurrentUser,
  type DeleteAccountReason,
  type DesktopLinkSource,
  type Entitlements,
  type MicGrantSource,
  type WeekStart,
} from './records'

export const fetchMe = (request?: AxiosRequestConfig): Promise<CurrentUser> =>
  readRecord(currentUserSchema, apiClient.get('me', request))

export const fetchEntitlements = (options?: ReadOptions): Promise<Entitlements> =>
  readRecord(entitlementsSchema, apiClient.get('me/entitlements', options))

export async function recordDesktopDownload(): Promise<void> {
  await apiClient.post('me/desktop/download')
}

export async function recordExtensionStoreOpened(): Promise<void> {
  await apiClient.put('me/browser-extension/store-opened')
}

async function recordBrowserExtensionDetection(body: { version: string }): Promise<void> {
  await apiClient.put('me/browser-extension', body)
}

async function updateTimezone(body: { timezone: string }): Promise<void> {
  await apiClient.put('me/timezone', body)
}

async function emailDesktopLink(source: DesktopLinkSource): Promise<void> {
  await apiClient.post('me/desktop/email-link', { source })
}

async function recordMicPermissionGranted(source: MicGrantSource): Promise<void> {
  await apiClient.post('me/microphone/granted', { source })
}

const putUser = (path: string, body: object): Promise<CurrentUser> =>
  readRecord(currentUserSchema, apiClient.put(path, toSnakeCaseKeys(body)))

type OfUser<Change> = Change & { userId: number }

const updateWeekStart = ({ userId, ...body }: OfUser<{ weekStartsOn: WeekStart }>) =>
  putUser(`users/${userId}/week-start`, body)

const updateRequestedCalendarProvider = ({
  userId,
  ...body
}: OfUser<{ requestedCalendarProvider: string }>) =>
  putUser(`users/${userId}/requested-calendar-provider`, body)

const updateDefaultNoteTemplate = ({ userId, ...body }: OfUser<{ noteTemplateId: number | null }>) =>
  putUser(`users/${userId}/default-note-template`, body)

const updateProfile = ({ userId, ...body }: OfUser<{ name: string }>) =>
  putUser(`users/${userId}/profile`, body)

const updateMemory = saveEdit({
  read: () => fetchMe(),
  lay: layMemory,
  send: (_: 'me', memory) => putUser('me/memory', { memory }),
})

type AccountDeletion = OfUser<{ reason: DeleteAccountReason; additionalFeedback?: string }>

async function deleteUser({ userId, ...body }: AccountDeletion): Promise<void> {
  await apiClient.delete(`users/${userId}`, { data: toSnakeCaseKeys(body) })
}

/** Nobody is signed in any more. */
export const findDeletedAccount = () =>
  fetchMe({ skipAuthRedirect: true }).then(
    () => null,
    (error: unknown) => {
      if (isUnauthorizedError(error)) return undefined
      throw error
    },
  )

export const userMutations = {
  deleteUser,
  emailDesktopLink,
  recordBrowserExtensionDetection,
  recordMicPermissionGranted,
  updateDefaultNoteTemplate,
  updateMemory,
  updateProfile,
  updateRequestedCalendarProvider,
  updateTimezone,
  updateWeekStart,
}
