import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import type { NamedSource } from './patient-file-names'
import { routeOf, useSourceOpener } from './source-opener'
import { resolveSourceLink } from './source-target'

const LINK_LOOK = 'rounded-xs underline underline-offset-4 hover:text-brand-ring focus-ring'

type CitedSourceLinkProps = { source: NamedSource; className?: string; children: ReactNode }

/** Leads to a source, or only names one that cannot be opened. */
export function CitedSourceLink({ source, className, children }: CitedSourceLinkProps) {
  const { open, patientId } = useSourceOpener()
  const target = resolveSourceLink(source, patientId)
  const look = cn(LINK_LOOK, className)

  if (target?.type === 'url') {
    return (
      <a href={target.url} target="_blank" rel="noopener noreferrer" className={look}>
        {children}
      </a>
    )
  }
  if (target?.type === 'session' || target?.type === 'chart') {
    return (
      <Link {...routeOf(target)} className={look}>
        {children}
      </Link>
    )
  }
  if (target && open) {
    return (
      <button type="button" className={cn(look, 'text-left')} onClick={() => open(target)}>
        {children}
      </button>
    )
  }
  return <span className={className}>{children}</span>
}
