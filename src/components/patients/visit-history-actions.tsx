/*
 * Offers a link to a visit and, to those who may, a button that moves it to the trash. The button
 * only opens a dialog, which gets the visit's id and title and does the rest. The link is labelled
 * by the visit's status: a note for one that is over, a session otherwise.
 */
import { Link } from '@tanstack/react-router'
import { useState } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { rowActionName } from '@/components/kit/actions/row-action-name'
import { Icons } from '@/components/kit/foundations/icons'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { TrashVisitDialog } from '@/components/visit/trash-visit-dialog'
import { getVisitTitle } from '@/components/visit-header/visit-title'
import { getVisitLink } from '@/components/visits-list/visit-link'
import { t } from '@/i18n'
import { formatDate } from '@/i18n/dates'
import { ownsRecord, useUserRole } from '@/services/teams'
import { isOverVisitStatus, isPendingOrCompletedVisit, type Visit } from '@/services/visits'

/** What can be done with a visit in the history of its patient. */
export function VisitHistoryActions({ visit }: { visit: Visit }) {
  // Each row has its own state, so opening one dialog leaves the others closed.
  const [isTrashing, setTrashing] = useState(false)
  // The role hook stands in the first operand on purpose: behind the `&&` it would be skipped for
  // some visits, which breaks the rule that hooks run at every render. When this turns false, an
  // open dialog goes away with the button.
  const canTrash = ownsRecord(useUserRole(), visit) && isPendingOrCompletedVisit(visit)
  // Part of both accessible names, so that the same buttons in different rows can be told apart.
  const date = formatDate(visit.startDate)
  const openLabel = t(
    isOverVisitStatus(visit.status) ? 'visits.actions.openNote' : 'visits.actions.openSession',
  )
  // The trash dialog stands beside the tooltip, not in it, so it does not depend on the tooltip
  // being shown.
  return (
    <span className="inline-flex items-center gap-1">
      {canTrash && (
        <>
          <Tooltip.Root>
            <Tooltip.Trigger asChild>
              <IconButton
                size="sm"
                icon={<Icons.Trash2 />}
                aria-label={rowActionName(t('visits.actions.trash'), date)}
                onClick={() => setTrashing(true)}
              />
            </Tooltip.Trigger>
            <Tooltip.Content>{t('visits.actions.trash')}</Tooltip.Content>
          </Tooltip.Root>
          <TrashVisitDialog
            visitId={visit.id}
            sessionTitle={getVisitTitle(visit)}
            isOpen={isTrashing}
            onClose={() => setTrashing(false)}
          />
        </>
      )}
      <Tooltip.Root>
        <Tooltip.Trigger asChild>
          <IconButton
            asChild
            size="sm"
            icon={<Icons.ArrowRight />}
            aria-label={rowActionName(openLabel, date)}
          >
            <Link {...getVisitLink(visit)} />
          </IconButton>
        </Tooltip.Trigger>
        <Tooltip.Content>{openLabel}</Tooltip.Content>
      </Tooltip.Root>
    </span>
  )
}
