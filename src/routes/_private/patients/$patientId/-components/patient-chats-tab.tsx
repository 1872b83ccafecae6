import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { usePatientChatLauncher } from '@/components/patients/use-patient-chat-launcher'
import { t } from '@/i18n'

export function PatientChatsTab({ patientId }: { patientId: number }) {
  const { startChat } = usePatientChatLauncher(patientId)
  return (
    <Button PrefixIcon={<Icons.Plus />} className="ml-auto flex" onClick={startChat}>
      {t('patients.chats.newChat')}
    </Button>
  )
}
