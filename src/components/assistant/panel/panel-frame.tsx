import type { ReactNode } from 'react'
import { t } from '@/i18n'

/** Slides in from the right; on a phone it takes the whole screen. */
export const PanelFrame = ({ isOpen, children }: { isOpen: boolean; children: ReactNode }) => (
  <aside
    data-shell-assistant-panel
    aria-label={t('chat.title')}
    tabIndex={-1}
    data-open={isOpen || undefined}
    aria-hidden={!isOpen}
    inert={!isOpen}
    className="ph-no-capture w-0 outline-none shrink-0 overflow-hidden border-base-border transition-[width] duration-300 data-open:w-90 data-open:border-l max-md:data-open:fixed max-md:data-open:inset-0 max-md:data-open:z-40 max-md:data-open:w-full motion-reduce:transition-none"
  >
    {children}
  </aside>
)

/** What stands in it, also while it is still narrow. */
export const PanelColumn = ({ children }: { children: ReactNode }) => (
  <div className="flex h-full w-90 flex-col overflow-x-hidden overflow-y-auto bg-base-background max-md:w-full">
    {children}
  </div>
)
