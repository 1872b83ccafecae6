import type { AxiosRequestConfig } from 'axios'
import { apiClient } from '@/config/api'
import { toSnakeCaseKeys } from '@/config/key-case'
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

export async function fetchMe(request?: AxiosRequestConfig): Promise<CurrentUser> {
  const { data } = await apiClient.get('me', request)
  return currentUserSchema.parse(data.data)
}

export async function fetchEntitlements(options?: { signal?: AbortSignal }): Promise<Entitlements> {
  const { data } = await apiClient.get('me/entitlements', options)
  return entitlementsSchema.parse(data.data)
}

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

async function putUser(path: string, body: object): Promise<CurrentUser> {
  const { data } = await apiClient.put(path, toSnakeCaseKeys(body))
  return currentUserSchema.parse(data.data)
}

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

const updateMemory = (body: { memory: string | null }) => putUser('me/memory', body)

type AccountDeletion = OfUser<{ reason: DeleteAccountReason; additionalFeedback?: string }>

async function deleteUser({ userId, ...body }: AccountDeletion): Promise<void> {
  await apiClient.delete(`users/${userId}`, { data: toSnakeCaseKeys(body) })
}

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
