import { useId } from 'react'
import { useController, useWatch, type Control } from 'react-hook-form'
import { FormField } from '@/components/kit/forms/form-field'
import { Select } from '@/components/kit/forms/select'
import { Switch } from '@/components/kit/forms/switch'
import { t } from '@/i18n'
import { isDictationVisit, PARTICIPANT_MODE, type ScheduleVisitForm, type VisitType } from '@/services/visits'

type SessionTypeFieldProps = { control: Control<ScheduleVisitForm> }

const TYPES = Object.values({
  telehealth: { visitType: 'telehealth', texts: 'telehealth' },
  dictation: { visitType: 'dictation', texts: 'dictation' },
  in_person: { visitType: 'in_person', texts: 'inPerson' },
} as const satisfies Record<VisitType, object>)

export const VisitTypeField = ({ control }: SessionTypeFieldProps) => (
  <FormField control={control} name="visitType" label={t('newVisit.visitTypeTitle')}>
    {({ value, onChange, ...field }) => (
      <Select.Root value={value ?? ''} onValueChange={onChange}>
        <Select.Trigger {...field} size="md" className="w-full">
          <Select.Value placeholder={t('visits.calendar.quickCreate.visitTypePlaceholder')} />
        </Select.Trigger>
        <Select.Content>
          {TYPES.map(({ visitType, texts }) => (
            <Select.Item
              key={visitType}
              value={visitType}
              description={t(`newVisit.visitTypes.${texts}.description`)}
            >
              {t(`newVisit.visitTypes.${texts}.label`)}
            </Select.Item>
          ))}
        </Select.Content>
      </Select.Root>
    )}
  </FormField>
)

/** A dictation has no participants. */
export function GroupParticipantToggle({ control }: SessionTypeFieldProps) {
  const id = useId()
  const { field } = useController({ control, name: 'participantMode' })
  const visitType = useWatch({ control, name: 'visitType' })
  if (isDictationVisit({ visitType })) return null
  return (
    <div className="flex items-center justify-between gap-4 text-sm">
      <div>
        <label htmlFor={id} className="font-medium">
          {t('newVisit.participantMode.groupToggle')}
        </label>
        <p id={`${id}-hint`} className="text-base-foreground-muted">
          {t('newVisit.participantMode.groupToggleHint')}
        </p>
      </div>
      <Switch
        ref={field.ref}
        id={id}
        size="sm"
        aria-describedby={`${id}-hint`}
        checked={field.value === PARTICIPANT_MODE.Group}
        onCheckedChange={(isGroup) =>
          field.onChange(isGroup ? PARTICIPANT_MODE.Group : PARTICIPANT_MODE.Individual)
        }
      />
    </div>
  )
}
