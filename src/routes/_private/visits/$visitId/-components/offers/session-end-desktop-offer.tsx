/*
 * Suggests the desktop app after a call that was held in the browser on a desktop system. The hook
 * decides and hands out the function that stores the dismissal; the component draws the banner and
 * tracks it without checking anything again. The caller must therefore render it only while
 * isOffered is true, and pass dismiss on as onDismiss.
 */
import { Banner } from '@/components/kit/status/banner'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useRunOnce } from '@/hooks/use-run-once'
import { t } from '@/i18n'
import { openDesktopApp, startDesktopDownload } from '@/services/desktop-app'
import { hadPatientCapture } from '@/services/patient-audio'
import { useMe, useUserLocalFlag } from '@/services/users'
import { isCallVisit, type VisitDetail } from '@/services/visits'
import { IS_DESKTOP_APP, isDesktopOs } from '@/utils/client-environment'

const ENTRY_POINT = 'session_end'

/**
 * With the user's id in the key, one user's dismissal doesn't hide the offer from another in the
 * same browser.
 */
const dismissedKey = (userId: number) => `session-end-desktop-offer-dismissed:${userId}`

/** For clinicians who have just had a call in the browser, where hearing the patient takes extra steps. */
export function useSessionEndDesktopOffer({ id, visitType }: Pick<VisitDetail, 'id' | 'visitType'>) {
  const dismissal = useUserLocalFlag(dismissedKey)
  const wouldHelp = isCallVisit({ visitType }) && !IS_DESKTOP_APP && isDesktopOs() && hadPatientCapture(id)
  // Nothing is offered until the flag is ready, so a banner that was dismissed earlier doesn't
  // flash up first.
  return { isOffered: wouldHelp && dismissal.isReady && !dismissal.isSet, dismiss: dismissal.set }
}

export function SessionEndDesktopOffer({ onDismiss }: { onDismiss: () => void }) {
  // Undefined until the user has loaded, which counts as not having the app: the button then
  // downloads.
  const { data: hasDesktopApp } = useMe({ select: (user) => Boolean(user.desktopFirstOpenedAt) })
  useRunOnce(() => track(ANALYTICS_EVENT.DESKTOP_OFFER_SHOWN, { entry_point: ENTRY_POINT }))

  const download = () => startDesktopDownload(ENTRY_POINT)
  function dismiss() {
    track(ANALYTICS_EVENT.DESKTOP_OFFER_DISMISSED, { entry_point: ENTRY_POINT })
    onDismiss()
  }

  return (
    <Banner
      variant="neutral"
      icon={Icons.Monitor}
      title={t('visits.sessionEndDesktopOffer.title')}
      description={t('visits.sessionEndDesktopOffer.description')}
      actions={
        <>
          <Button size="sm" variant="tertiary" onClick={dismiss}>
            {t('visits.sessionEndDesktopOffer.dismiss')}
          </Button>
          <Button size="sm" onClick={hasDesktopApp ? () => openDesktopApp(download) : download}>
            {t(`visits.sessionEndDesktopOffer.${hasDesktopApp ? 'open' : 'download'}`)}
          </Button>
        </>
      }
    />
  )
}
