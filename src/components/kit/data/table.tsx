import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'
import { FADING_COLUMNS, markColumnsBeyond } from './scroll-fade-area'

/** The look of data tables; a compact one with `size="sm"`, a long one with a header that `isSticky`. */
export const Table = { Root, Header, Body, Footer, Row, Head, RowHead, Cell, Caption, LoadingBar }

type RootProps = ComponentProps<'table'> & { size?: 'sm'; containerClassName?: string }

function Root({ size, className, containerClassName, ...props }: RootProps) {
  return (
    <div
      data-slot="table-container"
      ref={markWidth}
      className={cn(
        'w-full overflow-x-auto rounded-lg border border-base-border bg-base-background shadow-sm',
        // Only a box that doesn't scroll lets the header stick to the page.
        'data-fits:overflow-clip',
        // A table that ends neatly after two of four columns looks as if there were no more.
        FADING_COLUMNS,
        containerClassName,
      )}
    >
      <table
        data-slot="table"
        data-size={size}
        className={cn('group/table w-full caption-bottom text-sm text-base-foreground', className)}
        {...props}
      />
    </div>
  )
}

function markWidth(container: HTMLElement | null) {
  const stops = [markWhetherItFits(container), markColumnsBeyond(container)]
  return () => stops.forEach((stop) => stop?.())
}

function markWhetherItFits(container: HTMLElement | null) {
  const table = container?.firstElementChild
  if (!container || !table) return undefined
  const sizes = new ResizeObserver(() =>
    container.toggleAttribute('data-fits', table.clientWidth <= container.clientWidth),
  )
  for (const element of [container, table]) sizes.observe(element)
  return () => sizes.disconnect()
}

type HeaderProps = ComponentProps<'thead'> & {
  variant?: 'default' | 'list'
  /** Stays at the top of the page while the rows pass below it. */
  isSticky?: boolean
}

function Header({ variant = 'default', isSticky = false, className, ...props }: HeaderProps) {
  return (
    <thead
      data-slot="table-header"
      data-variant={variant}
      className={cn(
        'group/header',
        variant === 'list'
          ? '[&_tr]:hover:bg-base-background'
          : 'bg-base-background-muted [&_tr]:bg-base-background-muted',
        // The row's own border stays behind with the table's grid.
        isSticky && 'sticky top-0 z-10 [&_th]:shadow-[inset_0_-1px_var(--base-border)]',
        className,
      )}
      {...props}
    />
  )
}

function Body({ className, ...props }: ComponentProps<'tbody'>) {
  return (
    <tbody data-slot="table-body" className={cn('last:[&>tr:last-child]:border-b-0', className)} {...props} />
  )
}

function Footer({ className, ...props }: ComponentProps<'tfoot'>) {
  return (
    <tfoot
      data-slot="table-footer"
      className={cn(
        'border-t border-base-border font-medium [&>tr]:bg-base-background-hover [&>tr:last-child]:border-b-0',
        className,
      )}
      {...props}
    />
  )
}

function Row({
  isInteractive = false,
  className,
  ...props
}: ComponentProps<'tr'> & { isInteractive?: boolean }) {
  return (
    <tr
      data-slot="table-row"
      className={cn(
        'border-b border-base-border bg-base-background transition-colors data-[state=selected]:bg-base-background-hover',
        isInteractive && 'cursor-pointer hover:bg-base-background-hover',
        className,
      )}
      {...props}
    />
  )
}

function Head({ className, ...props }: ComponentProps<'th'>) {
  return (
    <th
      data-slot="table-head"
      className={cn(
        // Hidden texts stay inside: otherwise they lengthen the window, which then scrolls away.
        'relative',
        'p-4 text-left align-middle text-sm font-bold whitespace-nowrap uppercase',
        'group-data-[variant=list]/header:font-semibold group-data-[variant=list]/header:tracking-wide group-data-[variant=list]/header:text-base-foreground-placeholder',
        'group-data-[size=sm]/table:p-2 group-data-[size=sm]/table:text-xs group-data-[size=sm]/table:normal-case',
        withCheckbox,
        className,
      )}
      {...props}
    />
  )
}

function Cell({ className, ...props }: ComponentProps<'td'>) {
  return <td data-slot="table-cell" className={cn(CELL, withCheckbox, className)} {...props} />
}

/** Names its row, and looks like the other cells. */
function RowHead({ className, ...props }: ComponentProps<'th'>) {
  return (
    <th
      scope="row"
      data-slot="table-row-head"
      className={cn(CELL, 'text-left font-normal', className)}
      {...props}
    />
  )
}

const CELL =
  'px-4 py-2 align-middle whitespace-nowrap group-data-[size=sm]/table:px-2 group-data-[size=sm]/table:py-1'

const withCheckbox = 'has-[[role=checkbox]]:pr-0 [&>[role=checkbox]]:translate-y-0.5'

function Caption({ className, ...props }: ComponentProps<'caption'>) {
  return (
    <caption
      data-slot="table-caption"
      className={cn('py-4 text-sm text-base-foreground-placeholder', className)}
      {...props}
    />
  )
}

/** Stands in a cell whose content is still loading. */
function LoadingBar({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="table-loading-bar"
      className={cn('h-3 animate-pulse rounded-sm bg-base-border', className)}
      {...props}
    />
  )
}
