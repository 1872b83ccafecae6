import type { ComponentProps } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { ActiveSessionConfirmDialog } from '@/components/live-session/active-session-confirm-dialog'
import { t } from '@/i18n'
import { useCanRecordSessions } from '@/services/teams'
import type { VisitDetail } from '@/services/visits'
import { useResumeRecording } from './use-resume-recording'

type ResumeRecordingButtonProps = Pick<ComponentProps<typeof Button>, 'size' | 'variant'> & {
  visit: VisitDetail
  label?: string
  isForMissingWords?: boolean
}

export function ResumeRecordingButton({
  visit,
  label = t('postVisitNotes.resumeRecording'),
  size = 'sm',
  variant = 'secondary',
  isForMissingWords,
}: ResumeRecordingButtonProps) {
  const { resume, isPending, activeSessionConfirm } = useResumeRecording(visit, { isForMissingWords })
  if (!useCanRecordSessions()) return null
  return (
    <>
      <Button
        size={size}
        variant={variant}
        PrefixIcon={isForMissingWords ? undefined : <Icons.Mic />}
        isLoading={isPending}
        onClick={() => void resume()}
      >
        {label}
      </Button>
      <ActiveSessionConfirmDialog {...activeSessionConfirm} />
    </>
  )
}
