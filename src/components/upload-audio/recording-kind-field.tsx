import type { Control } from 'react-hook-form'
import { FormField } from '@/components/kit/forms/form-field'
import { Label } from '@/components/kit/forms/label'
import { RadioGroup } from '@/components/kit/forms/radio-group'
import { t } from '@/i18n'
import { RECORDING_KIND, type UploadAudioForm } from '@/services/visits'

export const RecordingKindField = ({ control }: { control: Control<UploadAudioForm> }) => (
  <FormField control={control} name="recordingKind" label={t('uploadAudio.recordingKind.label')}>
    {({ value, onChange, ...field }) => (
      <RadioGroup.Root {...field} value={value} onValueChange={onChange} className="flex-row gap-6">
        {Object.values(RECORDING_KIND).map((kind) => (
          <span key={kind} className="flex items-center gap-2">
            <RadioGroup.Item id={`recording-${kind}`} value={kind}>
              <RadioGroup.Indicator />
            </RadioGroup.Item>
            <Label htmlFor={`recording-${kind}`}>{t(`uploadAudio.recordingKind.${kind}`)}</Label>
          </span>
        ))}
      </RadioGroup.Root>
    )}
  </FormField>
)
