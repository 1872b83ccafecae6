import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { t } from '@/i18n'

export function WorkspaceFilesEmpty({ generated }: { generated: boolean }) {
  const kind = generated ? 'generated' : 'uploaded'
  return (
    <EmptyState
      bordered={false}
      className="px-2 py-6"
      icon={generated ? Icons.Sparkles : Icons.FileText}
      title={t(`chat.workspace.files.empty.${kind}.title`)}
      description={t(`chat.workspace.files.empty.${kind}.description`)}
    />
  )
}
