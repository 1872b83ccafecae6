import { useId, useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Label } from '@/components/kit/forms/label'
import { Select } from '@/components/kit/forms/select'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { failureText } from '@/config/queries/own-change'
import { t } from '@/i18n'
import { useShareTemplate, type NoteTemplate } from '@/services/note-templates'
import { otherClinicalMembers, useTeamMembers, type TeamMember } from '@/services/teams'
import type { TeamAccess } from '../use-team-access'

type ShareTemplateDialogProps = { template: NoteTemplate; teamAccess: TeamAccess; onClose: () => void }

const colleagueLabel = ({ name, email }: TeamMember) => name || email || ''

/** Open for as long as it is mounted. */
export function ShareTemplateDialog({ template, teamAccess, onClose }: ShareTemplateDialogProps) {
  const { name } = template
  const labelId = useId()
  const [colleagueId, setColleagueId] = useState('')
  const { data: members, isError, refetch } = useTeamMembers()
  const colleagues = otherClinicalMembers(members ?? [], teamAccess.currentUserId)
  const chosen = colleagues.find(({ userId }) => String(userId) === colleagueId)
  const { mutate: share, isPending } = useShareTemplate({
    onSuccess: () => {
      const colleague = chosen && colleagueLabel(chosen)
      notifyToast('success', t('noteTemplates.share.success', { colleague, name }))
      onClose()
    },
    onError: (error) => notifyToast('error', failureText(error, t('noteTemplates.share.error'))),
  })
  return (
    <ConfirmDialog
      open
      isPending={isPending}
      isConfirmDisabled={!chosen}
      title={t('noteTemplates.share.title', { name })}
      body={t('noteTemplates.share.body')}
      keepLabel={t('common.cancel')}
      confirmLabel={t('noteTemplates.share.confirm')}
      onOpenChange={(isOpen) => !isOpen && onClose()}
      onConfirm={() => share({ id: template.id, userId: Number(colleagueId) })}
    >
      <div className="grid gap-1.5 text-left">
        <Label id={labelId} htmlFor="share-template-colleague">
          {t('noteTemplates.share.colleague')}
        </Label>
        <Select.Root
          value={colleagueId}
          onValueChange={setColleagueId}
          disabled={isPending || colleagues.length === 0}
        >
          <Select.Trigger id="share-template-colleague" aria-labelledby={labelId} className="w-full">
            <Select.Value placeholder={t('noteTemplates.share.colleaguePlaceholder')} />
          </Select.Trigger>
          <Select.Content>
            {colleagues.map((member) => (
              <Select.Item
                key={member.userId}
                value={String(member.userId)}
                description={member.name ? member.email : undefined}
              >
                {colleagueLabel(member)}
              </Select.Item>
            ))}
          </Select.Content>
        </Select.Root>
        {isError && (
          <p role="alert" className="text-sm text-danger-foreground-subtle">
            {t('noteTemplates.share.membersError')}{' '}
            <Button variant="tertiary" size="inline" onClick={() => void refetch()}>
              {t('common.retry')}
            </Button>
          </p>
        )}
        {members && colleagues.length === 0 && (
          <p className="text-sm text-base-foreground-muted">
            {t('noteTemplates.share.noColleagues', { team: teamAccess.teamName })}
          </p>
        )}
      </div>
    </ConfirmDialog>
  )
}
