import { useId, useRef, useState } from 'react'
import { useController, type Control } from 'react-hook-form'
import { FormError } from '@/components/kit/forms/form-error'
import { t, type TextKey } from '@/i18n'
import { FEEDBACK_ATTACHMENT_MAX_BYTES, type FeedbackValues } from '@/services/feedback'
import { AttachmentDropArea } from './attachment-drop-area'
import { AttachmentPreview } from './attachment-preview'
import { usePastedAttachment } from './use-pasted-attachment'

/** A picture or a video, dropped, chosen or pasted. */
export function AttachmentField({ control }: { control: Control<FeedbackValues> }) {
  const labelId = useId()
  const group = useRef<HTMLDivElement>(null)
  const { field } = useController({ control, name: 'attachment' })
  // Says what was wrong with a file that was not taken: nothing keeps the form from being sent.
  const [problem, setProblem] = useState<TextKey>()

  const attach = (file: File | null) => {
    field.onChange(file)
    setProblem(undefined)
  }
  usePastedAttachment((file) => {
    // The form is being sent.
    if (group.current?.closest('fieldset:disabled')) return
    if (file.size > FEEDBACK_ATTACHMENT_MAX_BYTES) setProblem('form.errors.fileTooLarge')
    else attach(file)
  })
  return (
    <div ref={group} role="group" aria-labelledby={labelId} className="grid gap-2">
      <span id={labelId} className="text-sm font-medium">
        {t('feedback.attachmentLabel')}
      </span>
      {field.value ? (
        <AttachmentPreview file={field.value} onRemove={() => attach(null)} />
      ) : (
        <AttachmentDropArea onAttach={attach} onRefuse={setProblem} />
      )}
      <FormError role="alert" errorMessage={problem && t(problem)} />
    </div>
  )
}
