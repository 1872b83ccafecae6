import { useId, type ReactNode } from 'react'

interface GenerativeUiBlockProps {
  title: string
  /** Stands on the far side of the title. */
  aside?: ReactNode
  children: ReactNode
}

/** The card around most blocks. */
export function GenerativeUiBlock({ title, aside, children }: GenerativeUiBlockProps) {
  const titleId = useId()
  return (
    <section
      data-slot="generative-ui-block"
      aria-labelledby={title ? titleId : undefined}
      className="flex flex-col gap-2 rounded-lg border border-base-border bg-base-background p-3"
    >
      {(title || aside) && (
        <header className="flex flex-wrap items-baseline justify-between gap-x-4 gap-y-1">
          {title && (
            <h2 id={titleId} className="text-sm font-semibold wrap-anywhere">
              {title}
            </h2>
          )}
          {aside}
        </header>
      )}
      {children}
    </section>
  )
}
