import { Icons } from '@/components/kit/foundations/icons'
import { usePatientChatLauncher } from '@/components/patients/use-patient-chat-launcher'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { t } from '@/i18n'
import { PatientHeaderMenu } from './patient-header-menu'
import { StartSessionControl } from './start-session-control'
import { TooltipIconButton } from './tooltip-icon-button'

export type PatientHeaderActionsProps = {
  patientId: number
  onEdit: () => void
  /** Only for those who may. */
  onDelete?: () => void
}

export function PatientHeaderActions(props: PatientHeaderActionsProps) {
  const { patientId, onEdit, onDelete } = props
  const { startChat } = usePatientChatLauncher(patientId)
  if (useIsMobile()) return <PatientHeaderMenu {...props} />
  return (
    <>
      <StartSessionControl
        patientId={patientId}
        trigger={<TooltipIconButton label={t('patients.startVisit')} icon={<Icons.Mic />} />}
      />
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
