import { z } from 'zod'
import { listOf, parseList, readRecord, type ReadOptions } from '@/config/backend/answers'
import { apiClient, deleteRecord, REPEATABLE } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { saveBlobAsFile } from '@/utils/files/save-blob-as-file'
import {
  fileDownloadLinkSchema,
  patientFileSchema,
  patientFilesMetaSchema,
  patientFileStatusSchema,
  type FileDownloadLink,
  type PatientFilesFilter,
  type PatientFilesPage,
  type PatientFileStatus,
} from './records'

export interface PatientFilesRequest {
  patientId: number
  page: number
  filter?: PatientFilesFilter
}

export interface PatientFileRef {
  patientId: number
  fileId: string
}

export interface PatientFileRefs {
  patientId: number
  fileIds: string[]
}

const filesOf = (patientId: number) => `patients/${patientId}/files`
const pathOf = ({ patientId, fileId }: PatientFileRef) =>
  `${filesOf(patientId)}/${encodeURIComponent(fileId)}`

export async function fetchPatientFiles(
  { patientId, page, filter }: PatientFilesRequest,
  options?: ReadOptions,
): Promise<PatientFilesPage> {
  const params = { page, filter: filter && toSnakeCaseKeys(filter) }
  const { data } = await apiClient.get(filesOf(patientId), { ...options, params })
  return { ...parseList(patientFileSchema, data), meta: patientFilesMetaSchema.parse(data.meta) }
}

/** A file is known by its upload. */
export async function findPatientFile(
  patientId: number,
  { name, uploadId }: { name: string; uploadId: string },
) {
  const { data: files } = await fetchPatientFiles({ patientId, page: 1, filter: { name } })
  return files.find(({ id }) => id === uploadId) ?? null
}

export const fetchPatientFileStatuses = (
  { patientId, fileIds }: PatientFileRefs,
  options?: ReadOptions,
): Promise<PatientFileStatus[]> =>
  readRecord(
    listOf(patientFileStatusSchema),
    apiClient.post(`${filesOf(patientId)}/status`, toSnakeCaseKeys({ fileIds }), options),
  )

const fetchPatientFileDownload = (file: PatientFileRef, options?: ReadOptions): Promise<FileDownloadLink> =>
  readRecord(fileDownloadLinkSchema, apiClient.get(`${pathOf(file)}/download`, options))

/** Storage knows no session: its address is the permission. */
async function fetchFileBlob(address: string, { signal }: ReadOptions = {}): Promise<Blob> {
  const answer = await fetch(address, { signal, credentials: 'omit', cache: 'no-store' })
  if (!answer.ok) throw new Error(`Downloading the file failed with status ${answer.status}`)
  return answer.blob()
}

export async function fetchPatientFileContent(file: PatientFileRef, options?: ReadOptions): Promise<Blob> {
  const { url } = await fetchPatientFileDownload(file, options)
  return fetchFileBlob(url, options)
}

async function download(file: PatientFileRef): Promise<void> {
  const { name, url } = await fetchPatientFileDownload(file)
  await saveBlobAsFile(await fetchFileBlob(url), name)
}

/** Saves all of the files, or none when one cannot be fetched. */
async function downloadMany({ patientId, fileIds }: PatientFileRefs): Promise<void> {
  const links = await readRecord(
    z.array(fileDownloadLinkSchema),
    apiClient.post(`${filesOf(patientId)}/bulk-download`, toSnakeCaseKeys({ fileIds })),
  )
  const files = await Promise.all(
    links.map(async ({ name, url }) => ({ name, blob: await fetchFileBlob(url) })),
  )
  await Promise.all(files.map(({ blob, name }) => saveBlobAsFile(blob, name)))
}

const retry = (file: PatientFileRef): Promise<PatientFileStatus> =>
  readRecord(patientFileStatusSchema, apiClient.post(`${pathOf(file)}/retry`, undefined, REPEATABLE))

const remove = (file: PatientFileRef) => deleteRecord(pathOf(file))

async function removeMany({ patientId, fileIds }: PatientFileRefs): Promise<void> {
  await apiClient.post(`${filesOf(patientId)}/bulk-remove`, toSnakeCaseKeys({ fileIds }), REPEATABLE)
}

/** Drops the copy that an attachment of a chat left with the patient, when it is not sent after all. */
async function discard(file: PatientFileRef): Promise<void> {
  await apiClient.post(`${pathOf(file)}/discard`)
}

export const patientFilesApi = { discard, download, downloadMany, remove, removeMany, retry }
