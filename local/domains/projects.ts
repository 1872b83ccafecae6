import { z } from 'zod'
import { created, paged } from '../core/server/answers.ts'
import type { Call } from '../core/server/call.ts'
import { without } from '../core/world/collection.ts'
import type { Module } from '../core/server/module.ts'
import { refuse } from '../core/server/refusal.ts'
import { name, optionalText } from '../core/server/values.ts'
import { holdsWords } from '../scripts/plain-words.ts'

type StoredProject = {
  id: number
  user_id: number
  name: string
  description: string | null
  memory: string | null
  archived_at: string | null
  created_at: string
  updated_at: string
}

declare module '../core/world/world.ts' {
  interface Collections {
    projects: StoredProject
  }
}

const PROJECT = z.object({ name, description: optionalText(50_000) })

export const projects: Module = ({ api, world }) => {
  const stored = world.collection('projects')
  const toProject = (project: StoredProject) => without(project, 'user_id')
  const projectOf = (call: Call) => {
    const project = stored.get(call.id())
    return project?.user_id === call.user.id ? project : refuse('not_found')
  }
  const change = (call: Call, changes: Partial<StoredProject>) =>
    toProject(Object.assign(projectOf(call), changes, { updated_at: world.clock.time() }))

  api.get('projects', (call) => {
    const { name: wanted = '' } = call.filters({ name: z.string() })
    const own = stored.filter(
      (project) => project.user_id === call.user.id && holdsWords(project.name, wanted),
    )
    return paged(call, own, toProject)
  })

  api.post('projects', (call) => {
    const now = world.clock.time()
    const project = { ...call.read(PROJECT), user_id: call.user.id, memory: null, archived_at: null }
    return created(toProject(stored.add({ ...project, created_at: now, updated_at: now })))
  })

  api.get('projects/:id', (call) => toProject(projectOf(call)))
  api.put('projects/:id', (call) => change(call, call.read(PROJECT.partial())))
  api.put('projects/:id/memory', (call) => change(call, call.read(z.object({ memory: optionalText(4_000) }))))
}
