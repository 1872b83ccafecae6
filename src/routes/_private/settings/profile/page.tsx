import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { MemoryCard } from '@/components/memory/memory-card'
import { AppearanceRow } from '@/components/settings/appearance-row'
import { SettingsRow } from '@/components/settings/settings-row'
import { SettingsRowsSkeleton } from '@/components/settings/settings-rows-skeleton'
import { SettingsSection } from '@/components/settings/settings-section'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { canSeeTeamBaa, isSettingsOnlyRole, useClinicTeam } from '@/services/teams'
import { useMe, useUpdateMemory } from '@/services/users'
import { useSettingsPageHeader } from '../-components/settings-page-header'
import { BaaRow } from './-components/baa-row'
import { DeleteAccountRow } from './-components/delete-account-row'
import { ProfileNameRow } from './-components/profile-name-row'

const SORVANTA_ACCOUNT_PATH = 'settings/account'

export function ProfilePage() {
  const { data: user, refetch } = useMe()
  const { data: team } = useClinicTeam()
  const { mutateAsync: updateMemory, isPending } = useUpdateMemory()
  useSettingsPageHeader({
    title: t('settings.profile.title'),
    description: t('settings.profile.infoDescription'),
    hasBack: true,
  })
  if (!user || team === undefined) return <SettingsRowsSkeleton />
  const isSettingsOnly = isSettingsOnlyRole(team?.role)
  return (
    <div className="grid grid-cols-1 gap-6">
      <SettingsSection>
        <ProfileNameRow user={user} />
        <SettingsRow title={t('settings.profile.emailLabel')} description={user.emailAddress} />
        <SettingsRow
          title={t('settings.password.label')}
          description={t('settings.password.managedElsewhere')}
        >
          <Button asChild variant="secondary" size="sm">
            <a
              href={new URL(SORVANTA_ACCOUNT_PATH, env.SORVANTA_APP_URL).href}
              target="_blank"
              rel="noreferrer"
            >
              {t('settings.password.manageButton')}
              <Icons.ArrowUpRight />
            </a>
          </Button>
        </SettingsRow>
        {isSettingsOnly && <AppearanceRow />}
      </SettingsSection>
      {!isSettingsOnly && (
        <SettingsSection>
          <MemoryCard
            variant="settings"
            title={t('memory.clinicianTitle')}
            emptyDescription={t('memory.clinicianEmpty')}
            memory={user.memory}
            isSaving={isPending}
            onStartEditing={() => void refetch()}
            onSave={(edited, shown) => updateMemory({ place: 'me', edit: { shown, edited } })}
          />
        </SettingsSection>
      )}
      {canSeeTeamBaa(team) && (
        <SettingsSection>
          <BaaRow user={user} team={team} />
        </SettingsSection>
      )}
      <SettingsSection>
        <DeleteAccountRow user={user} team={team} />
      </SettingsSection>
    </div>
  )
}
