import type { ReactNode } from 'react'
import { Badge } from './badge'

/** Says on a locked menu item what it takes to unlock it. */
export function LockedBadge({ children }: { children: ReactNode }) {
  return <Badge size="xs">{children}</Badge>
}
