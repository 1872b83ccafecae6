import { useRouterState } from '@tanstack/react-router'
import { isSettingsOnlyRole, useClinicTeam } from '@/services/teams'

export const CONTEXT_RAIL_KIND = { chat: 'chat', settings: 'settings' } as const
export type ContextRailKind = (typeof CONTEXT_RAIL_KIND)[keyof typeof CONTEXT_RAIL_KIND]

export function contextRailKindOf(path: string): ContextRailKind | null {
  if (path === '/chat') return CONTEXT_RAIL_KIND.chat
  return path.startsWith('/settings') ? CONTEXT_RAIL_KIND.settings : null
}

/** Which second column belongs to the page that has finished loading. */
export function useContextRailKind(): ContextRailKind | null {
  const kind = useRouterState({
    select: ({ resolvedLocation, location }) => contextRailKindOf((resolvedLocation ?? location).pathname),
  })
  const { data: team } = useClinicTeam()
  // Who works only in settings has their pages in the first column.
  return isSettingsOnlyRole(team?.role) ? null : kind
}
