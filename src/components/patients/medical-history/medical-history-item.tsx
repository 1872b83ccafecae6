/*
 * Lays out one entry of a list: a bold first line, the further lines below it, then the edit
 * trail, with the aside and the buttons at the right.
 */
import type { ReactNode } from 'react'

type MedicalHistoryItemProps = {
  /**
   * The first is the heading; later ones that are null or empty are left out. `['Asthma', null,
   * 'Since 2010']` gives a heading and one line, keyed `1-Since 2010`, as the index counts skipped
   * lines too.
   */
  lines: (string | null)[]
  aside?: ReactNode
  editTrail: string | null
  /** The buttons, if any. */
  children?: ReactNode
}

export const MedicalHistoryItem = ({
  lines: [first, ...others],
  aside,
  editTrail,
  children,
}: MedicalHistoryItemProps) => (
  <li className="flex items-start justify-between gap-3 text-sm">
    <div className="min-w-0 wrap-anywhere">
      <p className="font-semibold text-brand-foreground-subtle">{first}</p>
      {others.map(
        (line, index) =>
          line && (
            // Two lines may read alike.
            <p key={`${index}-${line}`} className="whitespace-pre-line text-base-foreground-muted">
              {line}
            </p>
          ),
      )}
      {editTrail && <p className="text-xs text-base-foreground-placeholder">{editTrail}</p>}
    </div>
    <div className="flex shrink-0 items-center gap-1 text-base-foreground-muted">
      {aside}
      {children}
    </div>
  </li>
)
