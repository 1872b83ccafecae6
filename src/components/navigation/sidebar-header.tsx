import { Link } from '@tanstack/react-router'
import { BrandMark } from '@/components/kit/foundations/brand-mark'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { ProductLogo } from '@/components/kit/foundations/product-logo'
import { t } from '@/i18n'
import { closeMobileSidebar, useUiStore } from '@/services/layout'

const HEADER = 'flex h-(--top-bar-height) shrink-0 items-center justify-between px-3'

const HomeLogo = () => (
  <Link
    to="/"
    aria-label={t('sidebar.home')}
    className="rounded-md px-2 py-1 focus-ring"
    onClick={closeMobileSidebar}
  >
    <ProductLogo height={24} alt="" />
  </Link>
)

export function SidebarHeader() {
  const toggle = useUiStore((state) => state.toggleDesktopSidebar)
  return (
    <header className={HEADER}>
      <HomeLogo />
      <IconButton size="sm" icon={<Icons.PanelLeft />} aria-label="Collapse sidebar" onClick={toggle} />
    </header>
  )
}

export function FoldedSidebarHeader() {
  const toggle = useUiStore((state) => state.toggleDesktopSidebar)
  return (
    <header className={HEADER}>
      <button
        type="button"
        aria-label="Expand sidebar"
        onClick={toggle}
        className="group grid size-9 place-items-center rounded-md focus-ring hover:bg-base-background"
      >
        {/* A finger hovers over nothing, and the keyboard neither. */}
        <BrandMark className="group-hover:hidden group-focus-visible:hidden pointer-coarse:hidden" />
        <Icons.PanelLeftOpen className="hidden group-hover:block group-focus-visible:block pointer-coarse:block" />
      </button>
    </header>
  )
}

export const DrawerHeader = () => (
  <header className={HEADER}>
    <HomeLogo />
    <IconButton icon={<Icons.X />} aria-label={t('sidebar.closeMenu')} onClick={closeMobileSidebar} />
  </header>
)
