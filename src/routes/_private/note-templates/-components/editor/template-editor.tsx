import { useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { t, type TextKey } from '@/i18n'
import { parseRedirectTarget } from '@/routes/redirect-target'
import {
  isTeamTemplate,
  useCreateTemplate,
  useDuplicateTemplateAction,
  type NoteTemplate,
  type TemplateFormValues,
  type TemplateInput,
} from '@/services/note-templates'
import { useTeamAccess } from '../use-team-access'
import { draftToFormValues, formValuesToTemplate } from './form-values'
import { TemplateAudienceDialog } from './template-audience-dialog'
import { TemplateForm } from './template-form'
import { useTemplateChanges } from './use-template-changes'

type TemplateEditorProps = {
  defaultValues: TemplateFormValues
  structureHelper: string
  creationMethod?: 'blank' | 'from_example' | 'from_sorvanta'
  /** Leaving loses something even before anything was typed. */
  hasPendingWork?: boolean
  /** Why the template can only be read. */
  readOnlyNotice?: string
  /** The page to go back to, if it was not the list. */
  returnTo?: string
  /** The stored one that is edited. */
  template?: NoteTemplate
}

export function TemplateEditor({
  defaultValues,
  structureHelper,
  creationMethod = 'blank',
  hasPendingWork = false,
  readOnlyNotice,
  returnTo,
  template,
}: TemplateEditorProps) {
  const navigate = useNavigate()
  const teamAccess = useTeamAccess()
  const [toCreate, setToCreate] = useState<TemplateInput | null>(null)

  function leave({ isSaved }: { isSaved: boolean }) {
    const target = parseRedirectTarget(returnTo)
    const options = { replace: target !== undefined, ignoreBlocker: isSaved }
    void navigate({ ...(target ?? { to: '/note-templates' }), ...options })
  }
  // Given to each call, not to its hook: whoever has left meanwhile stays where they are.
  const leaving = { onSuccess: () => leave({ isSaved: true }) }

  const create = useCreateTemplate({
    onSuccess: ({ id }) => {
      track(ANALYTICS_EVENT.TEMPLATE_CREATED, { template_id: id, method: creationMethod })
      reportSaved()
    },
  })
  const { opened, saveChanges, isSavingChanges } = useTemplateChanges(defaultValues, reportSaved)
  const [wasReadOnly] = useState(readOnlyNotice !== undefined)
  const isReadOnly = wasReadOnly && readOnlyNotice !== undefined
  // Whoever loses the right to change a template while they write keeps their words for one of their own.
  const notice = !wasReadOnly && readOnlyNotice !== undefined ? 'closedMeanwhile' : opened.notice
  const stored = notice === 'deletedMeanwhile' || notice === 'closedMeanwhile' ? undefined : template
  const { duplicate, isDuplicating } = useDuplicateTemplateAction(({ id }) => {
    void navigate({
      to: '/note-templates/$templateId/edit',
      params: { templateId: String(id) },
      replace: true,
    })
  })

  function save(values: TemplateFormValues) {
    const edited = formValuesToTemplate(values)
    if (stored) saveChanges(stored.id, edited, leaving)
    else if (teamAccess?.canManage) setToCreate(edited)
    // Without the numbers of another template's sections.
    else create.mutate(formValuesToTemplate(draftToFormValues(edited)), leaving)
  }

  return (
    <>
      <TemplateForm
        key={opened.round}
        title={titleOf(stored, isReadOnly)}
        structureHelper={structureHelper}
        defaultValues={opened.values}
        readOnlyNotice={isReadOnly ? readOnlyNotice : undefined}
        duplicate={
          template && isReadOnly ? { isDuplicating, onDuplicate: () => duplicate(template) } : undefined
        }
        isSaving={create.isPending || isSavingChanges}
        notice={notice && t(`noteTemplates.editor.${notice}`)}
        hasPendingWork={hasPendingWork || opened.notice !== undefined}
        onCancel={() => leave({ isSaved: false })}
        onSubmit={save}
      />
      {toCreate && teamAccess && (
        <TemplateAudienceDialog
          teamName={teamAccess.teamName}
          isCreating={create.isPending}
          onCancel={() => setToCreate(null)}
          onConfirm={(team) => create.mutate({ ...toCreate, team }, leaving)}
        />
      )}
    </>
  )
}

const reportSaved = () => notifyToast('success', t('noteTemplates.editor.savedToast'))

function titleOf(template: NoteTemplate | undefined, isReadOnly: boolean): TextKey {
  if (isReadOnly) return 'noteTemplates.editor.viewTeamTitle'
  if (!template) return 'noteTemplates.editor.createTitle'
  return isTeamTemplate(template) ? 'noteTemplates.editor.editTeamTitle' : 'noteTemplates.editor.editTitle'
}
