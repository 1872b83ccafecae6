import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { t } from '@/i18n'
import {
  isTeamTemplate,
  useDeleteTemplate,
  useMoveTemplateToTeam,
  type NoteTemplate,
} from '@/services/note-templates'
import type { TeamAccess } from '../use-team-access'
import { ShareTemplateDialog } from './share-template-dialog'

export type OpenTemplateDialog = { kind: 'delete' | 'move' | 'share'; template: NoteTemplate }

type TemplateDialogProps = OpenTemplateDialog & { teamAccess: TeamAccess | null; onClose: () => void }

/** The dialog is open for as long as it is mounted. */
export function TemplateDialog({ kind, template, teamAccess, onClose }: TemplateDialogProps) {
  const question = { template, teamName: teamAccess?.teamName, onClose }
  if (kind === 'delete') return <DeleteTemplateDialog {...question} />
  if (kind === 'move') return <MoveTemplateToTeamDialog {...question} />
  return teamAccess && <ShareTemplateDialog template={template} teamAccess={teamAccess} onClose={onClose} />
}

type QuestionProps = { template: NoteTemplate; teamName: string | undefined; onClose: () => void }

function DeleteTemplateDialog({ template, teamName, onClose }: QuestionProps) {
  const { name } = template
  const { mutate: deleteTemplate, isPending } = useDeleteTemplate({
    onSuccess: () => notifyToast('success', `"${name}" deleted successfully`),
  })
  return (
    <ConfirmDialog
      open
      isDanger
      isPending={isPending}
      title={t('noteTemplates.delete.title')}
      body={
        teamName && isTeamTemplate(template)
          ? t('noteTemplates.delete.teamDescription', { name, team: teamName })
          : t('noteTemplates.delete.description', { name })
      }
      keepLabel={t('common.cancel')}
      confirmLabel={t('noteTemplates.delete.confirm')}
      onOpenChange={(isOpen) => !isOpen && onClose()}
      onConfirm={() => deleteTemplate(template.id, { onSettled: onClose })}
    />
  )
}

function MoveTemplateToTeamDialog({ template, teamName, onClose }: QuestionProps) {
  const { name } = template
  const { mutate: moveToTeam, isPending } = useMoveTemplateToTeam({
    onSuccess: () => {
      notifyToast('success', t('noteTemplates.team.move.success', { name }))
      onClose()
    },
  })
  return (
    <ConfirmDialog
      open
      isPending={isPending}
      title={t('noteTemplates.team.move.title', { name })}
      body={t('noteTemplates.team.move.body', { team: teamName })}
      keepLabel={t('common.cancel')}
      confirmLabel={t('noteTemplates.team.move.confirm')}
      onOpenChange={(isOpen) => !isOpen && onClose()}
      onConfirm={() => moveToTeam(template.id)}
    />
  )
}
