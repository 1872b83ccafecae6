import { t } from '@/i18n'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import type { LinkProps } from '@tanstack/react-router'
import { getConnectionsSettingsPath } from './settings-pages'

export type NavItem = { to: NonNullable<LinkProps['to']>; label: string; icon: Icon; badge?: string }

/** The item whose page is open; of two that fit, the more precise one. */
export function findActiveNavPath(path: string, items: readonly { to: string }[]): string | undefined {
  const isOpen = ({ to }: { to: string }) => path === to || (to !== '/' && path.startsWith(`${to}/`))
  return items
    .filter(isOpen)
    .map(({ to }) => to)
    .toSorted((a, b) => b.length - a.length)[0]
}

export function primaryNavItems(): NavItem[] {
  const connections = getConnectionsSettingsPath()
  return [
    { to: '/', label: t('sidebar.home'), icon: Icons.Home },
    { to: '/chat', label: t('sidebar.chat'), icon: Icons.MessageCircle, badge: t('sidebar.beta') },
    { to: '/visits', label: t('sidebar.sessions'), icon: Icons.AudioLines },
    { to: '/calendar', label: t('sidebar.calendar'), icon: Icons.Calendar },
    { to: '/patients', label: t('sidebar.patients'), icon: Icons.Users },
    { to: '/note-templates', label: t('sidebar.templates'), icon: Icons.LayoutTemplate },
    ...(connections ? [{ to: connections, label: t('sidebar.connections'), icon: Icons.Plug } as const] : []),
  ]
}
