import { useId } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

/** What the clinician wrote down before the session, to read during it. */
export function PrepNotesPanel({ notes }: { notes: string }) {
  const titleId = useId()
  const lines = notes.split('\n').filter((line) => line.trim() !== '')
  return (
    <section aria-labelledby={titleId} className="grid w-64 grid-cols-1 gap-3 text-sm">
      <h3 id={titleId} className="flex items-center gap-2 font-semibold">
        <Icons.StickyNote aria-hidden className="size-4 text-base-foreground-muted" />
        {t('visits.prepNotes.label')}
      </h3>
      <ul className="ph-no-capture grid list-disc grid-cols-1 gap-1 pl-4">
        {lines.map((line, index) => (
          // oxlint-disable-next-line react/no-array-index-key -- lines may repeat, and keep no state
          <li key={index}>{line}</li>
        ))}
      </ul>
      <p className="flex items-center gap-1.5 text-xs text-base-foreground-muted">
        <Icons.Lock aria-hidden className="size-3" />
        {t('notch.prepNotes.readOnly')}
      </p>
    </section>
  )
}
