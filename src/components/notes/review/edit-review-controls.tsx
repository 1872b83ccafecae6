import { cn } from 'tailwind-variants'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { t } from '@/i18n'
import { EDIT_STATUS, isPendingEdit, type EditDecision, type ReviewEdit } from '@/services/notes'

const DECISIONS = [
  { status: EDIT_STATUS.Rejected, name: 'reject', icon: <Icons.X /> },
  { status: EDIT_STATUS.Accepted, name: 'accept', icon: <Icons.Check /> },
] as const

/** Beside a long section they stay in sight, below the bar of the tabs. On a narrow page they follow what they decide on. */
const PLACE = 'flex h-8 items-center sticky top-24 xl:top-18 narrow:static'

/** Decides on the edits of one section or heading together. */
export function EditReviewControls({
  edits,
  onDecide,
}: {
  edits: readonly ReviewEdit[]
  onDecide: (ids: string[], status: EditDecision) => void
}) {
  const pending = edits.filter(isPendingEdit)
  if (edits.length === 0) return null
  if (pending.length === 0) {
    const isAccepted = edits.some(({ status }) => status === EDIT_STATUS.Accepted)
    return (
      <span className={cn(PLACE, 'text-xs text-base-foreground-placeholder')}>
        {t(isAccepted ? 'noteAnnotations.review.accepted' : 'noteAnnotations.review.rejected')}
      </span>
    )
  }
  return (
    <div className={cn(PLACE, 'gap-2')}>
      {DECISIONS.map(({ status, name, icon }) => (
        <Tooltip.Root key={name}>
          <Tooltip.Trigger asChild>
            <IconButton
              size="sm"
              variant="outline"
              icon={icon}
              aria-label={t(`noteAnnotations.review.${name}Label`)}
              onClick={() =>
                onDecide(
                  pending.map(({ id }) => id),
                  status,
                )
              }
            />
          </Tooltip.Trigger>
          <Tooltip.Content>{t(`noteAnnotations.review.${name}`)}</Tooltip.Content>
        </Tooltip.Root>
      ))}
    </div>
  )
}
