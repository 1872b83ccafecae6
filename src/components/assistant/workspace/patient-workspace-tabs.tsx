import { Tabs } from '@/components/kit/data/tabs'
import { PatientMemoryCard } from '@/components/memory/patient-memory-card'
import { PatientProvider } from '@/components/patients/patient-context'
import { t } from '@/i18n'
import type { Patient } from '@/services/patients'

export const PatientWorkspaceTabs = ({ patient }: { patient: Patient }) => (
  <Tabs.Root defaultValue="memory" size="sm" className="min-h-0 grow">
    <Tabs.List aria-label={t('chat.workspace.tabs.label')}>
      <Tabs.Trigger value="memory">{t('chat.workspace.tabs.memory')}</Tabs.Trigger>
    </Tabs.List>
    <Tabs.Content forceMount value="memory" className="overflow-y-auto">
      <PatientProvider patient={patient}>
        <PatientMemoryCard variant="compact" />
      </PatientProvider>
    </Tabs.Content>
  </Tabs.Root>
)
