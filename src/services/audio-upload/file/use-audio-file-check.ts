import { useRef, useState } from 'react'
import { getBackendFieldErrors } from '@/config/forms/form-errors'
import { t } from '@/i18n'
import { useEntitlements } from '@/services/users'
import { checkAudioFile, type AudioFileCheck } from './check-audio-file'
import { trackRecordingUploadRejected } from './upload-reports'

/** The file that is being chosen, and whether it will do. */
export function useAudioFileCheck() {
  const entitlements = useEntitlements()
  const maxSessionSeconds = entitlements.data?.maxSessionSeconds
  const latest = useRef<File | null>(null)
  const [chosen, setChosen] = useState<{ file: File; check: AudioFileCheck | null } | null>(null)
  const [isMissing, setMissing] = useState(false)
  const [requestError, setRequestError] = useState<string | null>(null)

  async function selectFile(file: File) {
    if (maxSessionSeconds === undefined) return
    latest.current = file
    setRequestError(null)
    setMissing(false)
    setChosen({ file, check: null })
    const check = await checkAudioFile(file, maxSessionSeconds ?? Infinity)
    if (latest.current !== file) return
    if (!check.isValid) trackRecordingUploadRejected(check.problem)
    setChosen({ file, check })
  }

  return {
    file: chosen?.file ?? null,
    check: chosen?.check ?? null,
    isChecking: chosen !== null && chosen.check === null,
    isMissing,
    requestError,
    /** Null is no limit; undefined while it is not known. */
    maxSessionSeconds,
    isLimitUnavailable: entitlements.isLoadingError,
    retryLimit: () => void entitlements.refetch(),
    selectFile,
    markSubmitted() {
      setMissing(chosen === null)
      setRequestError(null)
    },
    showRequestError(error: unknown) {
      const fields = getBackendFieldErrors(error)
      const [message] = fields.size_bytes ?? fields.extension ?? fields.duration_seconds ?? []
      setRequestError(message ?? t('common.requestError'))
    },
  }
}
export type AudioFileChoice = ReturnType<typeof useAudioFileCheck>
