import type { ClinicTeam } from '@/services/teams'
import { useTeamMembers } from '@/services/teams'
import type { CurrentUser } from '@/services/users'
import { MembersSection } from './members/members-section'
import { PatientAccessSection } from './patient-access-section'
import { TeamInformationSection } from './team-information-section'

/** The team as its members see it; each role sees what it may change. */
export function TeamSettingsMemberView({ user, team }: { user: CurrentUser; team: ClinicTeam }) {
  const { data: members } = useTeamMembers()
  return (
    <div className="grid grid-cols-1 gap-6">
      <TeamInformationSection
        user={user}
        team={team}
        membership={members?.find(({ userId }) => userId === user.id)}
      />
      <MembersSection myUserId={user.id} team={team} />
      <PatientAccessSection team={team} />
    </div>
  )
}
