import { getRouteApi, useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { PageBackButton } from '@/components/frame/page-back-button'
import { PageHeader } from '@/components/kit/data/page-header'
import { Tabs } from '@/components/kit/data/tabs'
import { PatientFormDialog } from '@/components/patients/patient-form-dialog'
import { PatientProvider } from '@/components/patients/patient-context'
import { t } from '@/i18n'
import { formatPatientName, refreshPatientDetail, type Patient } from '@/services/patients'
import { canDeletePatient, useUserRole } from '@/services/teams'
import { DeletePatientDialog } from './delete-patient-dialog'
import { PatientHeaderActions } from './header/patient-header-actions'
import { StartSessionControl } from './header/start-session-control'
import { PatientChatsTab } from './patient-chats-tab'
import { PatientDataTab } from './patient-data-tab'
import { VisitHistorySection } from './sessions/visit-history-section'

const route = getRouteApi('/_private/patients/$patientId')

const TABS = [
  { tab: 'sessions', label: 'patients.tabs.sessions' },
  { tab: 'chats', label: 'patients.tabs.chats' },
  { tab: 'patient-data', label: 'patients.tabs.patientData' },
] as const

export function PatientRecord({ patient }: { patient: Patient }) {
  const { tab, chatsPage = 1 } = route.useSearch()
  const navigate = useNavigate()
  const { role } = useUserRole()
  const [hasShownData, setShownData] = useState(false)
  if (tab === 'patient-data' && !hasShownData) setShownData(true)
  const [dialog, setDialog] = useState<'edit' | 'delete' | null>(null)
  const closeDialog = () => setDialog(null)

  function edit() {
    void refreshPatientDetail(patient.id)
    setDialog('edit')
  }

  function showTab(value: string) {
    const chosen = TABS.find(({ tab }) => tab === value)
    if (!chosen) return
    void navigate({
      from: '/patients/$patientId',
      to: '.',
      search: (search) => ({ ...search, tab: chosen.tab }),
      replace: true,
    })
  }

  return (
    <PatientProvider patient={patient}>
      <PageHeader
        layout="bordered"
        mobileAction="inline"
        back={<PageBackButton />}
        title={<span className="block truncate">{formatPatientName(patient)}</span>}
        subtitle={patient.dateOfBirth}
        action={
          <PatientHeaderActions
            patientId={patient.id}
            onEdit={edit}
            onDelete={canDeletePatient(role) ? () => setDialog('delete') : undefined}
          />
        }
      />
      <Tabs.Root value={tab} onValueChange={showTab} className="grow p-4 md:px-8">
        <Tabs.List aria-label={t('patients.tabs.label')}>
          {TABS.map(({ tab, label }) => (
            <Tabs.Trigger key={tab} value={tab}>
              {t(label)}
            </Tabs.Trigger>
          ))}
        </Tabs.List>
        <Tabs.Content value="sessions" className="flex flex-col gap-4">
          <VisitHistorySection
            patientId={patient.id}
            action={<StartSessionControl patientId={patient.id} />}
          />
        </Tabs.Content>
        <Tabs.Content value="chats" className="flex flex-col gap-4">
          <PatientChatsTab
            patientId={patient.id}
            page={chatsPage}
            onPageChange={(page) =>
              void navigate({
                from: '/patients/$patientId',
                to: '.',
                search: (search) => ({ ...search, chatsPage: page }),
              })
            }
          />
        </Tabs.Content>
        {/* What is being written there outlasts a look at another tab. */}
        <Tabs.Content value="patient-data" forceMount={hasShownData || undefined}>
          <PatientDataTab />
        </Tabs.Content>
      </Tabs.Root>
      <PatientFormDialog patient={patient} open={dialog === 'edit'} onClose={closeDialog} />
      <DeletePatientDialog patient={patient} open={dialog === 'delete'} onClose={closeDialog} />
    </PatientProvider>
  )
}
