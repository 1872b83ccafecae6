import type { ReactNode } from 'react'
import { Dialog } from '@/components/kit/overlays/dialog'
import { t } from '@/i18n'

/** Dialogs stand outside of the page that is hidden. Only another dialog lies over them, and keeps the keyboard out. */
export const MaintenanceCover = ({ children }: { children: ReactNode }) => (
  <Dialog.Root open>
    <Dialog.Content
      size="screen"
      isDismissible={false}
      initialFocus="content"
      aria-describedby={undefined}
      className="overflow-y-auto"
    >
      <Dialog.Title aria-hidden className="sr-only">
        {t('maintenance.title')}
      </Dialog.Title>
      {children}
    </Dialog.Content>
  </Dialog.Root>
)
