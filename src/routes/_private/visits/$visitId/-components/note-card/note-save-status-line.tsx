import type { ReactElement } from 'react'
import { cn } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { t, type TextKey } from '@/i18n'
import { NOTE_SAVE_STATUS, type NoteSaveStatus } from '@/services/notes'

type Display = { icon: ReactElement; text: TextKey; isDanger?: boolean }

const DISPLAY: Record<NoteSaveStatus, Display | null> = {
  [NOTE_SAVE_STATUS.IDLE]: null,
  [NOTE_SAVE_STATUS.SAVING]: {
    icon: <Icons.LoaderCircle className="animate-spin" />,
    text: 'noteEditing.saving',
  },
  [NOTE_SAVE_STATUS.SAVED]: { icon: <Icons.CheckCircle />, text: 'noteEditing.status.saved' },
  [NOTE_SAVE_STATUS.OFFLINE]: {
    icon: <Icons.CloudOff />,
    text: 'noteEditing.status.offline',
    isDanger: true,
  },
  [NOTE_SAVE_STATUS.FAILED]: {
    icon: <Icons.AlertCircle />,
    text: 'noteEditing.status.failed',
    isDanger: true,
  },
  [NOTE_SAVE_STATUS.TOO_LONG]: {
    icon: <Icons.AlertCircle />,
    text: 'noteEditing.status.tooLong',
    isDanger: true,
  },
  [NOTE_SAVE_STATUS.BLANK_SECTION]: {
    icon: <Icons.AlertCircle />,
    text: 'noteEditing.status.blankSection',
    isDanger: true,
  },
}

export function NoteSaveStatusLine({ status }: { status: NoteSaveStatus }) {
  const display = DISPLAY[status]
  return (
    <p
      role="status"
      className={cn(
        'flex items-center gap-1.5 text-sm *:[svg]:size-4 *:[svg]:shrink-0',
        display?.isDanger ? 'text-danger-foreground-subtle' : 'text-base-foreground-placeholder',
      )}
    >
      {display?.icon}
      {display && t(display.text)}
    </p>
  )
}
