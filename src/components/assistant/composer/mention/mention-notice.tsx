import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Banner } from '@/components/kit/status/banner'
import { t } from '@/i18n'

/** Stands where the patients would be listed, and says why they are not. */
const MentionNotice = ({ title, actions }: { title: string; actions?: ReactNode }) => (
  <div
    className="absolute bottom-full left-0 z-20 mb-2 w-full rounded-xl bg-base-background shadow-md"
    // The editor keeps the focus.
    onMouseDown={(event) => event.preventDefault()}
  >
    <Banner
      variant="info"
      placement="compact"
      role="status"
      icon={Icons.Info}
      title={title}
      actions={actions}
    />
  </div>
)

export const OnePatientNotice = () => <MentionNotice title={t('chat.mentions.onePatientPerMessage')} />

interface PatientChatNoticeProps {
  patientName: string | null
  onOpenPracticeChat: () => void
}

export const PatientChatNotice = ({ patientName, onOpenPracticeChat }: PatientChatNoticeProps) => (
  <MentionNotice
    title={
      patientName
        ? t('chat.mentions.patientChatNotice', { name: patientName })
        : t('chat.mentions.patientChatNoticeUnnamed')
    }
    actions={
      <Button variant="secondary" size="sm" onClick={onOpenPracticeChat}>
        {t('chat.mentions.openPracticeChat')}
      </Button>
    }
  />
)
