import type { ReactNode } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { usePatientChatLauncher } from '@/components/patients/use-patient-chat-launcher'
import { useNewSessionItems } from '@/components/start-session/start-new-session-menu'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { t } from '@/i18n'
import { PatientHeaderMenu } from './patient-header-menu'
import { useScheduleForPatient } from './start-session-control'
import { TooltipIconButton } from './tooltip-icon-button'

type PatientHeaderActionsProps = {
  patientId: number
  onEdit: () => void
  /** Missing for those who may not delete patients. */
  onDelete?: () => void
}

export function PatientHeaderActions(props: PatientHeaderActionsProps) {
  const { patientId } = props
  const newSession = useNewSessionItems({ patientId, onSchedule: useScheduleForPatient(patientId) })
  const Actions = useIsMobile() ? PatientHeaderMenu : PatientHeaderButtons
  return (
    <>
      <Actions {...props} newSessionItems={newSession.items} />
      {/* A tablet may be turned while a recording is chosen. */}
      {newSession.dialogs}
    </>
  )
}

export type ActionsProps = PatientHeaderActionsProps & { newSessionItems: ReactNode }

function PatientHeaderButtons({ patientId, onEdit, onDelete, newSessionItems }: ActionsProps) {
  const { startChat } = usePatientChatLauncher(patientId)
  return (
    <>
      {newSessionItems && (
        <DropdownMenu.Root>
          <DropdownMenu.Trigger asChild>
            <TooltipIconButton label={t('patients.startVisit')} icon={<Icons.Mic />} />
          </DropdownMenu.Trigger>
          <DropdownMenu.Content align="end">{newSessionItems}</DropdownMenu.Content>
        </DropdownMenu.Root>
      )}
      <TooltipIconButton
        label={t('patients.chats.newChat')}
        icon={<Icons.MessageCircle />}
        onClick={startChat}
      />
      <span aria-hidden className="h-7 w-px bg-base-border" />
      <TooltipIconButton label={t('patients.edit.title')} icon={<Icons.Pencil />} onClick={onEdit} />
      {onDelete && (
        <TooltipIconButton label={t('patients.delete.title')} icon={<Icons.Trash2 />} onClick={onDelete} />
      )}
    </>
  )
}
