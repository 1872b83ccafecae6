import type { LinkProps } from '@tanstack/react-router'
import type { Icons } from '@/components/kit/foundations/icons'
import { env } from '@/config/environment/env'
import type { TextKey } from '@/i18n'
import { PROFILE_SETTINGS_PATH, TEAMS_SETTINGS_PATH } from '@/services/teams/records'
import type { CurrentUser } from '@/services/users'
import { IS_DESKTOP_APP } from '@/utils/client-environment'

type Path = NonNullable<LinkProps['to']>

type User = Pick<CurrentUser, 'mcpEnabled'>

/** Every page that has a route of its own below the settings. */
type SettingsPath = Exclude<
  Extract<Path, `/settings/${string}`>,
  '/settings/' | `/settings/${string}/${string}`
>

interface SettingsPage {
  group: 'account' | 'device'
  text: TextKey
  icon: keyof typeof Icons
  /** Also for people who only administer a clinic. The other pages belong to those who record sessions. */
  isForAdministrators?: true
  /** Without this, every build, device and user has the page. */
  isOffered?: (user: User) => boolean
  /** Where a closed page leads; to the profile when nothing else is said. */
  instead?: Path
}

/** The settings page that connects calendars, files and mail. */
export function getConnectionsSettingsPath() {
  if (env.CONNECTORS_ENABLED) return '/settings/connections'
  return env.GOOGLE_CALENDAR_ENABLED ? '/settings/calendar' : undefined
}

/** Guard, menu and role rule all follow this table. The menu has its order. */
const PAGE_AT: Record<SettingsPath, SettingsPage> = {
  [PROFILE_SETTINGS_PATH]: {
    group: 'account',
    text: 'settings.tabs.profile',
    icon: 'User',
    isForAdministrators: true,
  },
  [TEAMS_SETTINGS_PATH]: {
    group: 'account',
    text: 'settings.tabs.teams',
    icon: 'Users',
    isForAdministrators: true,
  },
  '/settings/calendar': {
    group: 'account',
    text: 'settings.tabs.calendar',
    icon: 'Calendar',
    isOffered: () => getConnectionsSettingsPath() === '/settings/calendar',
    instead: '/settings/connections',
  },
  '/settings/connections': {
    group: 'account',
    text: 'settings.tabs.connections',
    icon: 'Plug',
    isOffered: () => getConnectionsSettingsPath() === '/settings/connections',
  },
  '/settings/referrals': {
    group: 'account',
    text: 'settings.tabs.referrals',
    icon: 'Gift',
    isOffered: () => env.REFERRALS_ENABLED,
  },
  '/settings/mcp': {
    group: 'account',
    text: env.CONNECTORS_ENABLED ? 'settings.tabs.mcpAssistants' : 'settings.tabs.mcp',
    icon: env.CONNECTORS_ENABLED ? 'Puzzle' : 'Plug',
    isForAdministrators: true,
    isOffered: ({ mcpEnabled }) => mcpEnabled,
  },
  '/settings/general': { group: 'device', text: 'settings.tabs.general', icon: 'Monitor' },
  '/settings/notifications': { group: 'device', text: 'settings.tabs.notifications', icon: 'Bell' },
  '/settings/dictate': {
    group: 'device',
    text: 'settings.tabs.dictate',
    icon: 'Mic',
    isOffered: () => IS_DESKTOP_APP,
  },
}

const isPage = (path: string): path is SettingsPath => path in PAGE_AT

export const SETTINGS_PAGES = Object.keys(PAGE_AT)
  .filter(isPage)
  .map((path) => ({ path, ...PAGE_AT[path] }))

/** The list of all pages. */
const isIndex = (path: string) => path === '/settings' || path === '/settings/'

const pageAt = (path: string) =>
  SETTINGS_PAGES.find((page) => path === page.path || path.startsWith(`${page.path}/`))

/** Where the user is sent from a settings page that they don't have; undefined when it is open. */
export function settingsPathInsteadOf(path: string, user: User): Path | undefined {
  const page = pageAt(path)
  const isOpen = page ? (page.isOffered?.(user) ?? true) : isIndex(path)
  return isOpen ? undefined : (page?.instead ?? PROFILE_SETTINGS_PATH)
}

/** Whether someone who works only in settings may open the path. */
export const isSettingsOnlyPath = (path: string) =>
  isIndex(path) || pageAt(path)?.isForAdministrators === true
