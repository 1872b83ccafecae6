import type { ReactNode, Ref } from 'react'
import { tv } from 'tailwind-variants'

const composerVariants = tv({
  slots: {
    shell:
      'flex flex-col gap-2 rounded-2xl border border-base-border bg-base-background p-3 shadow-sm transition-colors focus-within:border-brand-ring',
    // Many of them scroll; the margin leaves room for the ring of the one that has the focus.
    attachments: '-m-1 flex max-h-[40dvh] flex-wrap gap-2 overflow-y-auto p-1 empty:hidden',
    content: 'max-md:min-w-0 max-md:px-1',
    footer: 'flex items-end gap-2',
    start: 'flex min-w-0 flex-1 flex-wrap items-center gap-2',
    end: 'flex min-h-8 shrink-0 items-center gap-2',
  },
  variants: {
    isInline: {
      true: { shell: 'flex-row items-center py-2 pr-2', start: 'flex-none' },
    },
    isCompactOnMobile: {
      true: {
        shell: 'max-md:p-2',
        attachments: 'max-md:w-full max-md:has-[>:only-child:empty]:hidden',
        start: 'md:gap-1',
      },
    },
  },
})

type ComposerProps = {
  /** The field that is written in. */
  children?: ReactNode
  attachments?: ReactNode
  footerStart?: ReactNode
  /** Send and stop. */
  footerEnd?: ReactNode
  notice?: ReactNode
  /** Placed against the composer, for example a list of suggestions. */
  popover?: ReactNode
  hint?: ReactNode
  /** Takes the place of the hint. */
  alert?: ReactNode
  isInline?: boolean
  isCompactOnMobile?: boolean
  shellRef?: Ref<HTMLDivElement>
}

/** The shell in which a message is written. */
export function Composer({
  children,
  attachments,
  footerStart,
  footerEnd,
  notice,
  popover,
  hint,
  alert = null,
  isInline,
  isCompactOnMobile,
  shellRef,
}: ComposerProps) {
  const classes = composerVariants({ isInline, isCompactOnMobile })
  return (
    <div className="relative">
      {popover}
      {notice && <div className="mb-2 flex flex-col gap-2 empty:hidden">{notice}</div>}
      <div ref={shellRef} data-slot="composer" className={classes.shell()}>
        {attachments && <div className={classes.attachments()}>{attachments}</div>}
        {isCompactOnMobile ? <div className={classes.content()}>{children}</div> : children}
        <div className={classes.footer()}>
          <div className={classes.start()}>{footerStart}</div>
          <div className={classes.end()}>{footerEnd}</div>
        </div>
      </div>
      {alert === null ? (
        hint && <p className="mt-2 text-center text-xs text-base-foreground-placeholder">{hint}</p>
      ) : (
        <p role="alert" className="mt-2 text-center text-xs text-danger-ring">
          {alert}
        </p>
      )}
    </div>
  )
}
