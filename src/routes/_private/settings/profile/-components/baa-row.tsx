import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { savePdfBlob } from '@/components/pdf/save-pdf'
import { SettingsRow } from '@/components/settings/settings-row'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { formatDate } from '@/i18n/dates'
import { useDownloadAcceptedBaa } from '@/services/agreements'
import { isTeamMemberNotOwner, type ClinicTeam } from '@/services/teams'
import { BAA_SOURCE, type CurrentUser } from '@/services/users'

const BAA_FILE_NAME = 'business-associate-agreement.pdf'

type BaaRowProps = { user: CurrentUser; team: ClinicTeam | null }

/** Which agreement covers the user's work with patient data. */
export function BaaRow({ user, team }: BaaRowProps) {
  const hasOwnCopy = user.baaCovered && !isTeamMemberNotOwner(team)
  return (
    <SettingsRow title={t('settings.baa.label')} description={describe(user, team)}>
      {hasOwnCopy && (
        <>
          <Button asChild variant="secondary" size="sm">
            <a href={`${env.API_URL}/baa/document`} target="_blank" rel="noreferrer">
              {t('settings.baa.view')}
              <Icons.ArrowUpRight />
            </a>
          </Button>
          <DownloadButton />
        </>
      )}
    </SettingsRow>
  )
}

function DownloadButton() {
  const { mutate: download, isPending } = useDownloadAcceptedBaa({
    onSuccess: async (document) => {
      try {
        const outcome = await savePdfBlob(document, BAA_FILE_NAME)
        if (outcome === 'saved') notifyToast('success', t('pdf.success'))
      } catch {
        notifyToast('error', t('pdf.error'))
      }
    },
    onError: () => notifyToast('error', t('settings.baa.downloadError')),
  })
  return (
    <Button
      variant="secondary"
      size="sm"
      PrefixIcon={<Icons.Download />}
      isLoading={isPending}
      onClick={() => download()}
    >
      {t('settings.baa.download')}
    </Button>
  )
}

function describe({ baaCovered, baaAcceptedAt, baaSource }: CurrentUser, team: ClinicTeam | null) {
  if (isTeamMemberNotOwner(team)) {
    const name = team?.name ?? t('settings.baa.fallbackTeam')
    return t(baaCovered ? 'settings.baa.coveredByTeam' : 'settings.baa.teamNeedsOwner', { team: name })
  }
  const date = formatDate(baaAcceptedAt)
  if (!baaCovered) {
    return baaAcceptedAt ? t('settings.baa.supersededOn', { date }) : t('settings.baa.notAccepted')
  }
  return t(
    baaSource === BAA_SOURCE.sorvanta ? 'settings.baa.appliesFromSorvanta' : 'settings.baa.acceptedOn',
    {
      date,
    },
  )
}
