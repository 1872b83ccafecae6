import { parsePaginated, readRecord, type Page, type ReadOptions } from '@/config/backend/answers'
import { apiClient } from '@/config/backend/api'
import { layFields, layMemory, saveEdit } from '@/config/forms/edits'
import { projectSchema, type Project, type ProjectInput } from './records'

export interface ProjectListRequest {
  name?: string
  page: number
}

export async function fetchProjects(
  { name, page }: ProjectListRequest,
  options?: ReadOptions,
): Promise<Page<Project>> {
  const params = { page, filter: name ? { name } : undefined }
  const { data } = await apiClient.get('projects', { ...options, params })
  return parsePaginated(projectSchema, data)
}

export const fetchProject = (id: number, options?: ReadOptions) =>
  readRecord(projectSchema, apiClient.get(`projects/${id}`, options))

export async function findNewProject({ name, description }: ProjectInput) {
  const { data: namesakes } = await fetchProjects({ name, page: 1 })
  return namesakes.find((project) => project.name === name && project.description === description) ?? null
}

export const projectApi = {
  create: (project: ProjectInput) => readRecord(projectSchema, apiClient.post('projects', project)),
  update: saveEdit({
    read: (id: number) => fetchProject(id),
    lay: layFields<ProjectInput>,
    send: (id, project) => readRecord(projectSchema, apiClient.put(`projects/${id}`, project)),
  }),
  updateMemory: saveEdit({
    read: (id: number) => fetchProject(id),
    lay: layMemory,
    send: (id, memory) => readRecord(projectSchema, apiClient.put(`projects/${id}/memory`, { memory })),
  }),
}
