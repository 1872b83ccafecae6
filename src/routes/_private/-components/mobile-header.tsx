import { IconButton } from '@/components/kit/icon-button'
import { Icons } from '@/components/kit/icons'
import { ProductLogo } from '@/components/kit/product-logo'
import { t } from '@/i18n'
import { useUiStore } from '@/services/layout'

export function MobileHeader() {
  const toggleMenu = useUiStore((state) => state.toggleMobileSidebar)
  return (
    <header className="flex h-14 shrink-0 items-center gap-2 border-b border-base-border px-2 md:hidden">
      <IconButton icon={<Icons.Menu />} aria-label={t('sidebar.openMenu')} onClick={toggleMenu} />
      <ProductLogo width={125} height={32} />
    </header>
  )
}
