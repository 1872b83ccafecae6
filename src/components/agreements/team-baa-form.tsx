/*
 * Lets an owner open the BAA, tick a consent and record the acceptance for the team. The tick is
 * held here and unlocks the button; the mutation then reports back through a toast and the
 * optional onAccepted. The form knows nothing of what surrounds it, so a dialog can pass its own
 * closing button and close itself on success.
 */
import { useState, type ReactNode } from 'react'
import { toast } from 'sonner'
import { Button } from '@/components/kit/actions/button'
import { Checkbox } from '@/components/kit/forms/checkbox'
import { t } from '@/i18n'
import { useRecordBaaAcceptance } from '@/services/agreements'
import { useMe } from '@/services/users'
import { ReadBaaButton } from './legal-links'

/**
 * Ties the label to the checkbox, so a click on the sentence ticks the box. An id has to be unique
 * in the page, so two of these forms must not be mounted together.
 */
const CONSENT_ID = 'team-baa-review-consent'

type TeamBaaFormProps = {
  teamName: string
  onAccepted?: () => void
  /** Stands beside the button that signs. */
  secondaryAction?: ReactNode
}

/** An owner reads the clinic's new agreement and signs it for everybody there. */
export function TeamBaaForm({ teamName: team, onAccepted, secondaryAction }: TeamBaaFormProps) {
  const { data: user } = useMe()
  // Starts unticked on each mount, so consent is given anew when the form is opened again.
  const [hasConsented, setConsented] = useState(false)
  // After a failure the form stays as it was, with the box still ticked, and the button can be
  // pressed again.
  const { mutate: accept, isPending } = useRecordBaaAcceptance({
    onSuccess: () => {
      toast.success(t('teams.baaUpdate.form.success', { team }))
      onAccepted?.()
    },
    onError: () => toast.error(t('teams.baaUpdate.form.error')),
  })
  return (
    <div className="flex flex-col gap-5 text-sm text-base-foreground-muted">
      <div className="flex flex-col items-start gap-3 sm:flex-row sm:items-center">
        <div className="grid gap-1">
          <h3 className="text-base font-semibold text-base-foreground">
            {t('teams.baaUpdate.form.changesTitle')}
          </h3>
          <p>{t('teams.baaUpdate.form.changesBody')}</p>
        </div>
        <ReadBaaButton size="sm">{t('teams.baaUpdate.form.read')}</ReadBaaButton>
      </div>
      <div className="grid gap-2 rounded-xl border border-base-border p-4">
        <div className="flex items-start gap-2.5">
          <Checkbox
            id={CONSENT_ID}
            className="mt-0.5"
            checked={hasConsented}
            onCheckedChange={(isChecked) => setConsented(isChecked === true)}
          />
          <label htmlFor={CONSENT_ID} className="text-base-foreground">
            {t('teams.baaUpdate.form.consent', { team })}
          </label>
        </div>
        {user && (
          <p className="pl-6.5 text-xs">{t('teams.payment.baa.signingAs', { name: user.name, team })}</p>
        )}
      </div>
      <div className="flex flex-col-reverse gap-2 sm:flex-row sm:justify-end">
        {secondaryAction}
        <Button disabled={!hasConsented} isLoading={isPending} onClick={() => accept({ companyName: null })}>
          {t('teams.baaUpdate.form.submit')}
        </Button>
      </div>
    </div>
  )
}
