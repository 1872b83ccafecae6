import { useId } from 'react'
import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { FileDropzone } from '@/components/kit/files/file-dropzone'
import { FormError } from '@/components/kit/forms/form-error'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { AUDIO_FILE_EXTENSIONS, type AudioFileChoice } from '@/services/audio-upload'
import { formatSessionLimit } from '@/services/visits'
import { formatDurationHms } from '@/utils/times/duration-text'

const ACCEPT = { 'audio/*': AUDIO_FILE_EXTENSIONS.map((extension) => `.${extension}`) }

/** A recording from elsewhere, with what is wrong with it. */
export function AudioFileField({ choice }: { choice: AudioFileChoice }) {
  const labelId = useId()
  const error = errorOf(choice)
  return (
    <div className="grid gap-1.5">
      <span id={labelId} className="text-sm font-medium">
        {t('uploadAudio.file.label')}
      </span>
      <FileDropzone.Root
        accept={ACCEPT}
        maxFiles={1}
        disabled={choice.maxSessionSeconds === undefined}
        onFilesChange={([accepted], [rejected]) => {
          // A refused file is checked as well: the check knows what is wrong with it.
          const file = accepted ?? rejected?.file
          if (file) void choice.selectFile(file)
        }}
      >
        <FileDropzone.DropArea className={cn(error && 'border-danger-ring')}>
          <Icons.Upload aria-hidden className="size-5 text-brand-foreground-subtle" />
          <span className="ph-no-capture font-semibold wrap-anywhere text-base-foreground">
            {choice.file?.name ?? t('uploadAudio.file.choose')}
          </span>
          <span>{hintOf(choice)}</span>
        </FileDropzone.DropArea>
      </FileDropzone.Root>
      {choice.isLimitUnavailable && (
        <div role="alert" className="flex flex-wrap items-center gap-2 text-sm text-danger-foreground-subtle">
          {t('uploadAudio.file.limitUnavailable')}
          <Button variant="secondary" size="xs" onClick={choice.retryLimit}>
            {t('visitNote.transcriptionProgress.retry')}
          </Button>
        </div>
      )}
      {error && <FormError role="alert" errorMessage={error} />}
    </div>
  )
}

function hintOf({ check, isChecking, maxSessionSeconds }: AudioFileChoice) {
  if (isChecking) return t('uploadAudio.file.checking')
  if (maxSessionSeconds === undefined) return t('uploadAudio.file.loadingLimit')
  if (check?.isValid) {
    return t('uploadAudio.file.length', { length: formatDurationHms(check.durationSeconds) })
  }
  return maxSessionSeconds === null
    ? t('uploadAudio.file.formatsOfAnyLength')
    : t('uploadAudio.file.formats', { limit: formatSessionLimit(maxSessionSeconds) })
}

function errorOf({ check, isMissing, requestError, maxSessionSeconds }: AudioFileChoice) {
  if (check && !check.isValid) {
    const limit = formatSessionLimit(maxSessionSeconds ?? 0)
    return t(`uploadAudio.file.problems.${check.problem}`, { limit })
  }
  return isMissing ? t('uploadAudio.file.required') : requestError
}
