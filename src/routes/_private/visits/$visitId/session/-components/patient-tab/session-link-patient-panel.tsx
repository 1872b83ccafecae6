import { useId, useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Card } from '@/components/kit/status/card'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { Icons } from '@/components/kit/foundations/icons'
import { PatientChoice } from '@/components/patients/patient-choice'
import { PatientFormDialog } from '@/components/patients/patient-form-dialog'
import { getPatientCreateOption, usePatientOptions } from '@/components/patients/use-patient-options'
import { useLinkPatient } from '@/components/visit-header/use-link-patient'
import { t } from '@/i18n'

/** A session can begin before anybody has said whose it is. */
export function SessionLinkPatientPanel({ visitId }: { visitId: number }) {
  const labelId = useId()
  const [patientId, setPatientId] = useState('')
  const [isCreating, setCreating] = useState(false)
  const options = usePatientOptions()
  const { linkPatient, isLinking } = useLinkPatient(visitId, 'session_patient_tab', {
    success: t('visits.linkPatientSuccess'),
    error: t('visits.linkPatientError'),
  })

  return (
    <section className="grid gap-4">
      <header className="flex items-start gap-3">
        <IconBadge icon={Icons.Calendar} className="max-md:hidden" />
        <div>
          <h2 className="font-semibold">{t('visits.noPatientLinked')}</h2>
          <p className="text-sm text-base-foreground-muted">{t('visits.linkPatientDescription')}</p>
        </div>
      </header>
      <Card className="grid gap-3 border border-base-border">
        <span id={labelId} className="text-sm font-medium">
          {t('visits.linkPatientSelectLabel')}
        </span>
        <PatientChoice
          aria-labelledby={labelId}
          options={options}
          value={patientId}
          isLinking={isLinking}
          onChange={setPatientId}
          onCreate={() => setCreating(true)}
        />
        <Button
          className="justify-self-start"
          disabled={patientId === ''}
          isLoading={isLinking}
          onClick={() => void linkPatient(Number(patientId), false)}
        >
          {t('visits.linkPatient')}
        </Button>
      </Card>
      <PatientFormDialog
        open={isCreating}
        prefill={getPatientCreateOption(options.patientSearch).prefill}
        onClose={() => setCreating(false)}
        onPatientCreated={({ id }) => void linkPatient(id, true)}
      />
    </section>
  )
}
