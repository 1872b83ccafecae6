import { Button } from '@/components/kit/actions/button'
import { DurationSelect } from '@/components/kit/dates/duration-select'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { NAME_MAX_LENGTH } from '@/config/forms/form-fields'
import { t } from '@/i18n'
import { CalendarReadOnlyNotice } from './calendar-read-only-notice'
import { PatientComboboxField } from './patient-combobox-field'
import { VisitDateField, VisitStartTimeField } from './schedule-time-fields'
import { GroupParticipantToggle, VisitTypeField } from './session-type-fields'
import type { useScheduleVisitForm } from './use-schedule-visit-form'

type ScheduleVisitFormBodyProps = { form: ReturnType<typeof useScheduleVisitForm> }

export function ScheduleVisitFormBody({ form: schedule }: ScheduleVisitFormBodyProps) {
  const { form, submit, canReschedule, isEditing, isSaving, patientSearch, openCreatePatient } = schedule
  const { control } = form
  return (
    <Form
      form={form}
      onSubmit={submit}
      footer={
        <div className="flex items-center gap-4 max-md:flex-col">
          <CalendarReadOnlyNotice />
          <Button type="submit" isLoading={isSaving} className="ml-auto max-md:w-full">
            {t('buttons.save')}
          </Button>
        </div>
      }
    >
      <FormField control={control} name="name" label={t('newVisit.sessionTitle.title')}>
        {(field) => (
          <Input
            {...field}
            size="sm"
            className="ph-no-capture"
            maxLength={NAME_MAX_LENGTH}
            placeholder={t('newVisit.sessionTitle.placeholder')}
          />
        )}
      </FormField>
      <div className="grid grid-cols-2 gap-3 md:grid-cols-3">
        <VisitDateField
          control={control}
          name="date"
          isDisabled={!canReschedule}
          className="max-md:col-span-2"
        />
        <VisitStartTimeField control={control} name="time" dateName="date" isDisabled={!canReschedule} />
        <FormField control={control} name="duration" label={t('newVisit.dateTime.duration')}>
          {(field) => <DurationSelect {...field} disabled={!canReschedule} className="w-full" />}
        </FormField>
      </div>
      <VisitTypeField control={control} />
      {!isEditing && <GroupParticipantToggle control={control} />}
      <PatientComboboxField
        control={control}
        name="patientId"
        patientSearch={patientSearch}
        onNewPatient={openCreatePatient}
      />
    </Form>
  )
}
