import { useId, useState, type ReactNode } from 'react'
import { useIsWriting } from '@/components/kit/overlays/writing'

type SuggestionCardProps = {
  title: string
  description?: string
  /** In front of the title. */
  icon?: ReactNode
  /** At the right end, below on a phone. */
  actions?: ReactNode
  children?: ReactNode
}

/**
 * Something that Halvend believes to know about the visit, with a way to say yes or no. It moves what stands below, so it
 * waits until the keys rest. Its answers stand low: the notice about the card before lies over the upper half.
 */
export function SuggestionCard({ title, description, icon, actions, children }: SuggestionCardProps) {
  const titleId = useId()
  const isWriting = useIsWriting()
  const [hasCome, setCome] = useState(!isWriting)
  if (!hasCome && !isWriting) setCome(true)
  if (!hasCome) return null
  return (
    <section
      aria-labelledby={titleId}
      className="flex animate-arrive flex-wrap items-end gap-x-4 gap-y-3 rounded-xl border border-base-border px-4 py-3 [section+&]:animate-give-way"
    >
      <div className="grid min-w-[min(14rem,100%)] flex-1 gap-2">
        <header>
          <h2 id={titleId} className="flex items-center gap-2 text-sm font-semibold">
            {icon}
            {title}
          </h2>
          {description && <p className="text-sm text-base-foreground-muted">{description}</p>}
        </header>
        {children}
      </div>
      {actions && <div className="flex flex-wrap items-center gap-2">{actions}</div>}
    </section>
  )
}
