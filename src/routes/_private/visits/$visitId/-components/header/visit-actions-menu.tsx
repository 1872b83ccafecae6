import { useState } from 'react'
import { cn } from 'tailwind-variants'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { ActiveSessionConfirmDialog } from '@/components/live-session/active-session-confirm-dialog'
import { TrashVisitDialog } from '@/components/visit/trash-visit-dialog'
import { t } from '@/i18n'
import type { VisitDetail } from '@/services/visits'
import { useResumeRecording } from './use-resume-recording'

type VisitActionsMenuProps = {
  visit: VisitDetail
  sessionTitle: string
  canResume: boolean
  canTrash: boolean
}

/** A wide page has a button of its own to resume. */
export function VisitActionsMenu({ visit, sessionTitle, canResume, canTrash }: VisitActionsMenuProps) {
  const [isTrashOpen, setTrashOpen] = useState(false)
  const { resume, isPending, activeSessionConfirm } = useResumeRecording(visit)
  return (
    <>
      <DropdownMenu.Root modal={false}>
        <DropdownMenu.Trigger asChild>
          <IconButton
            size="sm"
            icon={<Icons.EllipsisVertical />}
            aria-label={t('visits.actions.openMenu')}
            className={cn(!canTrash && 'md:hidden')}
          />
        </DropdownMenu.Trigger>
        <DropdownMenu.Content align="end" density="compact">
          {canResume && (
            <DropdownMenu.Item className="md:hidden" disabled={isPending} onSelect={() => void resume()}>
              <Icons.Mic />
              {t('postVisitNotes.resumeRecording')}
            </DropdownMenu.Item>
          )}
          {canResume && canTrash && <DropdownMenu.Separator className="md:hidden" />}
          {canTrash && (
            <DropdownMenu.Item variant="destructive" onSelect={() => setTrashOpen(true)}>
              <Icons.Trash />
              {t('visits.actions.trash')}
            </DropdownMenu.Item>
          )}
        </DropdownMenu.Content>
      </DropdownMenu.Root>
      <ActiveSessionConfirmDialog {...activeSessionConfirm} />
      <TrashVisitDialog
        visitId={visit.id}
        sessionTitle={sessionTitle}
        isOpen={isTrashOpen}
        onClose={() => setTrashOpen(false)}
      />
    </>
  )
}
