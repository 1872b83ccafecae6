import { useEffect, useRef } from 'react'
import { cn } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { placeMentionPopover } from './place-mention-popover'
import type { MentionPatient } from './use-mention-patients'
import type { PatientMentions } from './use-patient-mentions'

type PatientMentionPopoverProps = Pick<
  PatientMentions,
  'caret' | 'query' | 'patients' | 'isPending' | 'hasFailed' | 'highlighted'
> & {
  /** Names the list for the editor, which keeps the focus. */
  listId: string
  onPick: (patient: MentionPatient) => void
}

export const mentionOptionId = (listId: string, index: number) => `${listId}-${index}`

/** The patients from whom one is chosen for the message. */
export const PatientMentionPopover = ({
  caret,
  query,
  patients,
  isPending,
  hasFailed,
  highlighted,
  listId,
  onPick,
}: PatientMentionPopoverProps) => (
  <div
    ref={(panel) => placeMentionPopover(panel, caret)}
    data-slot="patient-mention-popover"
    className="ph-no-capture absolute bottom-full left-0 z-20 mb-2 flex max-h-80 w-96 max-w-full flex-col overflow-hidden rounded-lg border border-base-border bg-base-background shadow-md"
    // The editor keeps the focus.
    onMouseDown={(event) => event.preventDefault()}
  >
    <p className="flex items-center gap-2 border-b border-base-border px-3 py-2 text-sm">
      <Icons.Search aria-hidden className="size-4 shrink-0 text-base-foreground-muted" />
      <span className={cn('truncate', !query && 'text-base-foreground-placeholder')}>
        {query || t('chat.mentions.searchPlaceholder')}
      </span>
    </p>
    <div className="min-h-0 overflow-y-auto p-1">
      <p className="px-2.5 py-1.5 text-xs font-semibold text-base-foreground-muted">
        {t('chat.mentions.listLabel')}
      </p>
      {patients.length === 0 && (
        <p role="status" className="px-2.5 py-2 text-sm text-base-foreground-muted">
          {isPending
            ? t('chat.mentions.loading')
            : t(hasFailed ? 'newVisit.patient.failed' : 'chat.mentions.empty')}
        </p>
      )}
      <ul id={listId} role="listbox" aria-label={t('chat.mentions.listLabel')}>
        {patients.map((patient, index) => (
          <PatientOption
            key={patient.id}
            id={mentionOptionId(listId, index)}
            patient={patient}
            isHighlighted={index === highlighted}
            onPick={onPick}
          />
        ))}
      </ul>
    </div>
  </div>
)

interface PatientOptionProps {
  id: string
  patient: MentionPatient
  isHighlighted: boolean
  onPick: (patient: MentionPatient) => void
}

function PatientOption({ id, patient, isHighlighted, onPick }: PatientOptionProps) {
  const option = useRef<HTMLLIElement>(null)
  useEffect(() => {
    if (isHighlighted) option.current?.scrollIntoView({ block: 'nearest' })
  }, [isHighlighted])
  return (
    // Chosen with the keys of the editor, which name it as the active one.
    // oxlint-disable-next-line jsx-a11y/click-events-have-key-events
    <li
      ref={option}
      id={id}
      role="option"
      aria-selected={isHighlighted}
      className={cn(
        'flex cursor-default items-center gap-2 rounded-md px-2.5 py-2 text-sm',
        isHighlighted ? 'bg-brand-background-subtle' : 'hover:bg-base-background-hover',
      )}
      onClick={() => onPick(patient)}
    >
      <Icons.User aria-hidden className="size-4 shrink-0 text-base-foreground-muted" />
      <span className="truncate">{patient.name}</span>
      {patient.birthDate && <span className="shrink-0 text-base-foreground-muted">{patient.birthDate}</span>}
    </li>
  )
}
