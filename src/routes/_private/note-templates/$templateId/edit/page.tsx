import { getRouteApi, Navigate, useNavigate } from '@tanstack/react-router'
import { Icons } from '@/components/kit/foundations/icons'
import { Skeleton } from '@/components/kit/status/skeleton'
import { t } from '@/i18n'
import {
  isTeamTemplate,
  TEMPLATE_SCOPE,
  useNoteTemplateQuery,
  type NoteTemplate,
} from '@/services/note-templates'
import { canManageTemplates, useClinicTeam } from '@/services/teams'
import { templateToFormValues } from '../../-components/editor/form-values'
import { TemplateEditor } from '../../-components/editor/template-editor'
import { TemplateEmptyCard } from '../../-components/template-empty-card'

const route = getRouteApi('/_private/note-templates/$templateId/edit')

export function EditNoteTemplatePage() {
  const navigate = useNavigate()
  // What is stored is read again before it is edited: another window may have changed it.
  const {
    data: template,
    isFetchedAfterMount,
    isError,
  } = useNoteTemplateQuery(Number(route.useParams().templateId), {
    refetchOnMount: 'always',
    // Once it is edited, a bad connection must not put an error in the place of what was typed.
    refetchOnReconnect: ({ state }) => state.status === 'error' && 'always',
  })
  const { data: team, isLoading: isTeamLoading } = useClinicTeam()
  if (isError) {
    return (
      <div className="grid grow place-items-center p-4">
        <TemplateEmptyCard
          icon={Icons.TriangleAlert}
          title={t('noteTemplates.editor.loadErrorTitle')}
          body={t('noteTemplates.editor.loadErrorBody')}
          actionLabel={t('noteTemplates.editor.back')}
          onAction={() => void navigate({ to: '/note-templates' })}
        />
      </div>
    )
  }
  if (!template || !isFetchedAfterMount || isTeamLoading) return <EditorSkeleton />
  if (template.scope === TEMPLATE_SCOPE.SYSTEM) {
    return <Navigate to="/note-templates" search={{ tab: 'system', preview: template.id }} replace />
  }
  const canManage = Boolean(team && canManageTemplates(team.role))
  const readOnlyNotice = isTeamTemplate(template) && !canManage ? readOnlyNoticeOf(template) : undefined
  return (
    <TemplateEditor
      key={template.id}
      template={template}
      defaultValues={templateToFormValues(template)}
      readOnlyNotice={readOnlyNotice}
      structureHelper={t(
        readOnlyNotice
          ? 'noteTemplates.editor.structureHelperView'
          : 'noteTemplates.editor.structureHelperManual',
      )}
    />
  )
}

const readOnlyNoticeOf = ({ author }: NoteTemplate) =>
  author
    ? t('noteTemplates.team.readOnly', { name: author.name })
    : t('noteTemplates.team.readOnlyWithoutAuthor')

const EditorSkeleton = () => (
  <div
    role="status"
    aria-busy
    aria-label={t('noteTemplates.editor.editTitle')}
    className="mx-auto grid w-full max-w-5xl gap-6 p-4 md:p-8"
  >
    <Skeleton className="h-9 w-64" />
    <Skeleton className="h-24" />
    <Skeleton className="h-96" />
  </div>
)
