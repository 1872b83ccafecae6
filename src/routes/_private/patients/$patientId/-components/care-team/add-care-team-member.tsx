import { useEffect, useRef, useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Select } from '@/components/kit/forms/select'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { t } from '@/i18n'
import { isCareTeamRefusal, useAddCareTeamMember } from '@/services/patients'
import { careTeamCandidates, useTeamMembers, type TeamMember } from '@/services/teams'

type AddCareTeamMemberProps = { patientId: number; careTeam: readonly { id: number }[] }

export function AddCareTeamMember({ patientId, careTeam }: AddCareTeamMemberProps) {
  const { data: members, isPending, refetch } = useTeamMembers()
  if (isPending) return <p className="text-base-foreground-muted">{t('patients.careTeam.loading')}</p>
  if (!members) {
    return (
      <div className="flex flex-wrap items-center gap-3">
        <p role="alert" className="text-danger-foreground-subtle">
          {t('patients.careTeam.loadError')}
        </p>
        <Button size="sm" variant="secondary" onClick={() => void refetch()}>
          {t('common.retry')}
        </Button>
      </div>
    )
  }
  const candidates = careTeamCandidates(members, careTeam)
  if (candidates.length === 0) {
    return <p className="text-base-foreground-muted">{t('patients.careTeam.nobodyToAdd')}</p>
  }
  return <MemberPicker patientId={patientId} candidates={candidates} />
}

const nameOf = ({ name, email }: TeamMember) => name || email || ''

function MemberPicker({ patientId, candidates }: { patientId: number; candidates: TeamMember[] }) {
  const [chosenId, setChosenId] = useState('')
  const { mutate: addMember, isPending, isSuccess } = useAddCareTeamMember()
  const trigger = useRef<HTMLButtonElement>(null)
  const chosen = candidates.find(({ userId }) => String(userId) === chosenId)

  // The button that was pressed waits for the next choice, and cannot keep the focus.
  useEffect(() => {
    if (isSuccess) trigger.current?.focus()
  }, [isSuccess])

  function add({ userId, ...member }: TeamMember) {
    const name = nameOf({ userId, ...member })
    addMember(
      { patientId, data: { userId } },
      {
        onSuccess: () => {
          setChosenId('')
          notifyToast('success', t('patients.careTeam.added', { name }))
        },
        onError: (error) =>
          notifyToast(
            'error',
            t(isCareTeamRefusal(error) ? 'patients.careTeam.cannotAdd' : 'patients.careTeam.addError', {
              name,
            }),
          ),
      },
    )
  }

  return (
    <div className="flex flex-wrap items-center gap-2">
      <Select.Root value={chosen ? chosenId : ''} onValueChange={setChosenId} disabled={isPending}>
        <Select.Trigger
          ref={trigger}
          aria-label={t('patients.careTeam.pickerLabel')}
          className="w-64 max-sm:w-full"
        >
          <Select.Value placeholder={t('patients.careTeam.pickerPlaceholder')} />
        </Select.Trigger>
        <Select.Content>
          {candidates.map((member) => (
            <Select.Item key={member.userId} value={String(member.userId)}>
              {nameOf(member)}
            </Select.Item>
          ))}
        </Select.Content>
      </Select.Root>
      <Button size="sm" disabled={!chosen} isLoading={isPending} onClick={() => chosen && add(chosen)}>
        {t('patients.careTeam.add')}
      </Button>
    </div>
  )
}
