import { keepPreviousData, queryOptions, useQuery } from '@tanstack/react-query'
import { useDomainMutation } from '@/config/queries/domain-hooks'
import { queryClient } from '@/config/queries/query-client'
import { createQueryKeys } from '@/config/queries/query-keys'
import { fetchProject, fetchProjects, projectApi, type ProjectListRequest } from './api'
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
    }),
  list: (request: ProjectListRequest) =>
    queryOptions({
      queryKey: projectKeys.list(request),
      queryFn: ({ signal }) => fetchProjects(request, { signal }),
    }),
}

export const useProjectQuery = (id: number) => useQuery(projectQueries.detail(id))

export const useProjectsQuery = (request: ProjectListRequest) =>
  useQuery({ ...projectQueries.list(request), placeholderData: keepPreviousData })

const refresh = (queryKey: readonly unknown[]) => void queryClient.invalidateQueries({ queryKey })

function showChanged(project: Project) {
  queryClient.setQueryData(projectKeys.detail(project.id), project)
  refresh(projectKeys.list.all)
}

export const useCreateProject = () => useDomainMutation(projectApi.create, { onSuccess: showChanged })

export const useUpdateProject = () => useDomainMutation(projectApi.update, { onSuccess: showChanged })

export const useUpdateProjectMemory = () =>
  useDomainMutation(projectApi.updateMemory, { onSuccess: showChanged })
