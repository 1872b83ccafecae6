import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { CHAT_KIND, type Chat, type ChatPatientGroup } from '@/services/assistant'
import { ChatHistorySection } from './chat-history-section'
import type { ChatListQuery } from './chat-list'
import { SidebarPatientGroup, type SidebarPatient } from './sidebar-patient-group'
import type { ChatRowActions } from './use-chat-row-actions'

interface PatientChatsProps {
  query: ChatListQuery
  patients: readonly ChatPatientGroup[]
  activeChat: Chat | undefined
  actions: ChatRowActions
  isOpen: boolean
  onToggle: () => void
  openPatients: ReadonlySet<number>
  onTogglePatient: (patientId: number) => void
}

/** The patients who have chats, each with a list of their own. */
export const PatientChats = ({
  patients,
  activeChat,
  actions,
  openPatients,
  onTogglePatient,
  ...section
}: PatientChatsProps) => (
  <ChatHistorySection
    icon={Icons.Users}
    label={t('sidebar.patients')}
    emptyText={t('sidebar.noPatientChats')}
    showMoreLabel={t('sidebar.showMorePatients')}
    {...section}
  >
    {withPatientOf(activeChat, patients).map((patient) => (
      <SidebarPatientGroup
        key={patient.id}
        patient={patient}
        pinnedChat={activeChat?.patientId === patient.id ? activeChat : undefined}
        actions={actions}
        isOpen={openPatients.has(patient.id)}
        onToggle={() => onTogglePatient(patient.id)}
      />
    ))}
  </ChatHistorySection>
)

/** The open chat stands in the history also when its patient is on a later page. */
function withPatientOf(chat: Chat | undefined, patients: readonly ChatPatientGroup[]): SidebarPatient[] {
  const patientId = chat?.kind === CHAT_KIND.patient ? chat.patientId : null
  if (patientId === null || patients.some(({ id }) => id === patientId)) return [...patients]
  return [...patients, { id: patientId, name: chat?.patient?.name ?? t('sidebar.otherPatient') }]
}
