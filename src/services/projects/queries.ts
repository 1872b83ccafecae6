import { queryOptions, useQuery } from '@tanstack/react-query'
import type { Page } from '@/config/backend/answers'
import { useDomainMutation } from '@/config/queries/domain-hooks'
import { useLastingQuery } from '@/config/queries/lasting-query'
import { queryClient } from '@/config/queries/query-client'
import { createQueryKeys } from '@/config/queries/query-keys'
import { fetchProject, fetchProjects, findNewProject, projectApi, type ProjectListRequest } from './api'
import type { Project } from './records'

const projectKeys = createQueryKeys('projects', {
  detail: (id: number) => [id],
  list: (request: ProjectListRequest) => [request],
})

const projectQueries = {
  detail: (id: number) =>
    queryOptions({
      queryKey: projectKeys.detail(id),
      queryFn: ({ signal }) => fetchProject(id, { signal }),
      meta: { address: `projects/${id}` },
    }),
  list: (request: ProjectListRequest) =>
    queryOptions<Page<Project>>({
      queryKey: projectKeys.list(request),
      queryFn: ({ signal }) => fetchProjects(request, { signal }),
    }),
}

export const useProjectQuery = (id: number) => useQuery(projectQueries.detail(id))

export const useProjectsQuery = (request: ProjectListRequest) => useLastingQuery(projectQueries.list(request))

const saving = {
  onSuccess: (project: Project) => queryClient.setQueryData(projectKeys.detail(project.id), project),
  refresh: () => void queryClient.invalidateQueries({ queryKey: projectKeys.all }),
}

export const useCreateProject = () =>
  useDomainMutation(projectApi.create, { find: findNewProject, ...saving })

export const useUpdateProject = () => useDomainMutation(projectApi.update, saving)

export const useUpdateProjectMemory = () => useDomainMutation(projectApi.updateMemory, saving)
