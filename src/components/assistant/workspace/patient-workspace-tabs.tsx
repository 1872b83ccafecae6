import { Tabs } from '@/components/kit/data/tabs'
import { Badge } from '@/components/kit/status/badge'
import { PatientMemoryCard } from '@/components/memory/patient-memory-card'
import { PatientProvider } from '@/components/patients/patient-context'
import { t } from '@/i18n'
import type { Patient } from '@/services/patients'
import { useWorkspaceFiles } from './use-workspace-files'
import { WorkspaceFilesTab } from './workspace-files-tab'

/** With room for what is drawn around the controls at the edges. */
const SCROLLING = '-m-2 overflow-y-auto p-2'

export function PatientWorkspaceTabs({ patient }: { patient: Patient }) {
  const files = useWorkspaceFiles(patient.id)
  return (
    <Tabs.Root defaultValue="files" size="sm" className="min-h-0 grow">
      <Tabs.List aria-label={t('chat.workspace.tabs.label')} className="shrink-0">
        <Tabs.Trigger
          value="files"
          aria-label={t('chat.workspace.tabs.filesCount', { count: files.count })}
          className="grow"
        >
          {t('chat.workspace.tabs.files')}
          <Badge size="xs" color="default">
            {files.count}
          </Badge>
        </Tabs.Trigger>
        <Tabs.Trigger value="memory" className="grow">
          {t('chat.workspace.tabs.memory')}
        </Tabs.Trigger>
      </Tabs.List>
      {/* Both tabs stay mounted, so that a chosen filter and a half-written memory are still there on return. */}
      <Tabs.Content forceMount value="files" className={SCROLLING}>
        <WorkspaceFilesTab files={files} patient={patient} />
      </Tabs.Content>
      <Tabs.Content forceMount value="memory" className={SCROLLING}>
        <PatientProvider patient={patient}>
          <PatientMemoryCard variant="compact" />
        </PatientProvider>
      </Tabs.Content>
    </Tabs.Root>
  )
}
