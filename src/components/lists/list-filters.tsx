import type { ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { t } from '@/i18n'

type ListFiltersProps = {
  activeCount: number
  onClearFilters: () => void
  className?: string
  /** The selects. */
  children: ReactNode
}

/** The filters of a list: in its toolbar, or in a sheet where the page is narrow. They take effect as they are chosen. */
export const ListFilters = ({ className, ...props }: ListFiltersProps) => (
  <>
    <FilterSheet {...props} />
    <div className={cn('hidden @xl/page:contents', className)}>{props.children}</div>
  </>
)

const FilterSheet = ({ activeCount, onClearFilters, children }: ListFiltersProps) => (
  <Dialog.Root>
    <span className="relative @xl/page:hidden">
      <Dialog.Trigger asChild>
        <IconButton
          variant={activeCount > 0 ? 'secondary' : 'outline'}
          icon={<Icons.SlidersHorizontal />}
          aria-label={
            activeCount > 0
              ? t('patients.filters.sheet.triggerWithCount', { count: activeCount })
              : t('patients.filters.sheet.trigger')
          }
        />
      </Dialog.Trigger>
      {activeCount > 0 && (
        <span
          aria-hidden
          className="pointer-events-none absolute -top-1.5 -right-1.5 grid size-4 place-items-center rounded-full bg-brand-background text-xs text-brand-foreground"
        >
          {activeCount}
        </span>
      )}
    </span>
    <Dialog.Content placement="bottom" aria-describedby={undefined}>
      <Dialog.Header>
        <Dialog.Title>{t('patients.filters.sheet.title')}</Dialog.Title>
      </Dialog.Header>
      <div className="grid gap-3 *:w-full">{children}</div>
      <Dialog.Footer>
        <Button variant="secondary" disabled={activeCount === 0} onClick={onClearFilters}>
          {t('patients.filters.sheet.clear')}
        </Button>
        <Dialog.Close asChild>
          <Button>{t('patients.filters.sheet.done')}</Button>
        </Dialog.Close>
      </Dialog.Footer>
    </Dialog.Content>
  </Dialog.Root>
)
