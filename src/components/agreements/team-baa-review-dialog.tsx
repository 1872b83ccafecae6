/*
 * Holds the button and the dialog around TeamBaaForm. The open state is kept here because the
 * dialog closes in more than one way: by its own controls, which report through onOpenChange, and
 * by the form, which calls onAccepted once the signature is recorded. A failed attempt leaves it
 * open.
 */
import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Dialog } from '@/components/kit/overlays/dialog'
import { t } from '@/i18n'
import { formatSignByDay } from './sign-by-day'
import { TeamBaaForm } from './team-baa-form'

/**
 * signBy is the unformatted date, whose first ten characters formatSignByDay uses. teamName is
 * shown as it comes, so any fallback has to be chosen by the caller.
 */
type TeamBaaReviewDialogProps = { signBy: string; teamName: string }

/** The button that lets an owner sign while there is still time, and its dialog. */
export function TeamBaaReviewDialog({ signBy, teamName }: TeamBaaReviewDialogProps) {
  const [isOpen, setOpen] = useState(false)
  return (
    <Dialog.Root open={isOpen} onOpenChange={setOpen}>
      <Dialog.Trigger asChild>
        <Button size="sm">{t('teams.baaUpdate.review')}</Button>
      </Dialog.Trigger>
      <Dialog.Content size="medium" initialFocus="content">
        <Dialog.Header>
          <Dialog.Title>{t('teams.baaUpdate.dialog.title', { team: teamName })}</Dialog.Title>
          <Dialog.Description>
            {t('teams.baaUpdate.dialog.description', { date: formatSignByDay(signBy) })}
          </Dialog.Description>
        </Dialog.Header>
        <TeamBaaForm
          teamName={teamName}
          onAccepted={() => setOpen(false)}
          secondaryAction={
            <Dialog.Close asChild>
              <Button variant="secondary">{t('teams.baaUpdate.dialog.later')}</Button>
            </Dialog.Close>
          }
        />
      </Dialog.Content>
    </Dialog.Root>
  )
}
