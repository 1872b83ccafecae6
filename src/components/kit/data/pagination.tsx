/*
 * Renders the bar from its props alone and keeps no page of its own. A click hands the wanted page
 * to `onPageChange`, and the bar moves only when the parent passes that page back in. Both arrows
 * and the numbered buttons go through `PageButton`, while `buildPaginationItems` decides which
 * numbers and gaps appear. The compact form skips that list and shows the current page and the
 * page count between the arrows.
 */
import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'
import { t } from '@/i18n'
import { Button } from '../actions/button'
import { Icons } from '../foundations/icons'
import { buildPaginationItems, PAGINATION_ITEM_TYPE } from './pagination-items'

type PaginationProps = {
  /** Pages count from 1. */
  page: number
  /**
   * Handed in rather than worked out from `totalItems` and `pageSize`, so the caller keeps the
   * three in agreement. Next is disabled when `page` equals it.
   */
  totalPages: number
  totalItems: number
  pageSize: number
  /**
   * Also called with the current page, whose button stays enabled.
   */
  onPageChange: (page: number) => void
  /**
   * Disables the buttons but leaves the bar standing, so the layout doesn't jump between pages.
   */
  isLoading?: boolean
  compact?: boolean
  className?: string
}

/** The page bar under a paged list. */
export function Pagination({
  page,
  totalPages,
  totalItems,
  pageSize,
  onPageChange,
  isLoading = false,
  compact = false,
  className,
}: PaginationProps) {
  // A single page that has items still gets its bar, because the range is worth reading; a single
  // page without items gets none.
  if (totalPages < 2 && !totalItems) return null
  // Page 3 with 20 per page and 45 items gives from 41 and to 45: the last page is cut at the
  // total instead of ending at 60.
  const range = {
    from: (page - 1) * pageSize + 1,
    to: Math.min(page * pageSize, totalItems),
    total: totalItems,
  }
  return (
    <nav
      data-slot="pagination"
      aria-label={t('table.pagination.label')}
      className={cn(
        'flex items-center gap-4 text-sm',
        compact ? 'justify-center' : 'justify-end md:justify-between',
        className,
      )}
    >
      {!compact && (
        <span className="text-base-foreground-placeholder tabular-nums max-md:hidden">
          {t('table.pagination.range', range)}
        </span>
      )}
      <ul className={cn('flex items-center gap-1', compact && 'w-full justify-between')}>
        <li>
          <PageButton
            PrefixIcon={<Icons.ChevronLeft />}
            aria-label={t('table.pagination.prev')}
            disabled={isLoading || page === 1}
            onClick={() => onPageChange(page - 1)}
          />
        </li>
        {compact ? (
          <li className="text-base-foreground-placeholder tabular-nums">
            {t('table.pagination.pageOf', { page, total: totalPages })}
          </li>
        ) : (
          buildPaginationItems(page, totalPages).map(({ type, index, desktopOnly }) => (
            <li key={`${type}-${index}`} className={cn(desktopOnly && 'max-md:hidden')}>
              {type === PAGINATION_ITEM_TYPE.ELLIPSIS ? (
                <span aria-hidden className="inline-block w-6 text-center text-base-foreground-placeholder">
                  ...
                </span>
              ) : (
                <PageButton
                  aria-label={t('table.pagination.gotoPage', { page: index })}
                  aria-current={index === page ? 'page' : undefined}
                  disabled={isLoading}
                  onClick={() => onPageChange(index)}
                >
                  {index}
                </PageButton>
              )}
            </li>
          ))
        )}
        <li>
          <PageButton
            PrefixIcon={<Icons.ChevronRight />}
            aria-label={t('table.pagination.next')}
            disabled={isLoading || page === totalPages}
            onClick={() => onPageChange(page + 1)}
          />
        </li>
      </ul>
    </nav>
  )
}

/**
 * `aria-current` carries both the meaning and the highlight: the classes react to the attribute,
 * so no separate flag for the chosen page is needed. The props are spread last, so a `className`
 * passed in would replace these classes, not add to them.
 */
function PageButton(props: ComponentProps<typeof Button>) {
  return (
    <Button
      variant="secondary"
      size="icon"
      className={cn(
        'h-9 w-auto min-w-9 px-2 max-md:min-w-9 text-sm font-medium tabular-nums disabled:opacity-50',
        'aria-[current=page]:border-brand-background aria-[current=page]:bg-brand-background aria-[current=page]:text-brand-foreground',
      )}
      {...props}
    />
  )
}
