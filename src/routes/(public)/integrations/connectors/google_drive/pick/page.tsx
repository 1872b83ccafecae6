/*
 * Runs one pick of Drive files for the desktop application and reports back through a link.
 * `useDriveHandoff` exchanges the `code` and opens the chooser, while `request` goes back to the
 * application with the outcome. As long as there is no result the page shows a working view, then
 * a result card whose link is also followed automatically.
 */
import { getRouteApi, useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { PublicPageFrame } from '@/components/kit/foundations/public-page-frame'
import { useRunOnce } from '@/hooks/use-run-once'
import { t } from '@/i18n'
import { WorkingView } from '../../../../-components/working-view'
import {
  desktopOpenLink,
  drivePickerCancelledLink,
  drivePickerResultLink,
  followDesktopLink,
  useAutomaticDesktopLink,
} from '../../../-components/desktop-links'
import { IntegrationResultCard } from '../../../-components/integration-result-card'
import { useDriveHandoff, type DriveHandoff } from './use-drive-handoff'

const route = getRouteApi('/integrations/connectors/google_drive/pick')

/** The desktop application lets the user pick Google Drive files here, in the system browser. */
export function DrivePickPage() {
  const search = route.useSearch()
  // Kept from the first render: the navigation below takes `code` out of the search, and reading
  // it anew would turn a running pick into `linkExpired`.
  const [{ code, request }] = useState(search)
  const navigate = useNavigate()
  const { start, ...handoff } = useDriveHandoff()
  useRunOnce(() => {
    if (!code || !request) return
    // The code works once, and leaves the address before anything else happens.
    void navigate({ to: '.', search: { request }, replace: true })
    start(code)
  })
  // An address without both values never starts the exchange and counts as expired from the first
  // draw.
  const result = code && request ? handoff.result : 'linkExpired'
  return (
    <PublicPageFrame>
      {result ? (
        <DrivePickResult result={result} request={request} files={handoff.files} />
      ) : (
        <WorkingView text={t(handoff.isPicking ? 'drivePick.picking' : 'drivePick.opening')} />
      )}
    </PublicPageFrame>
  )
}

const LOOK = {
  picked: 'success',
  cancelled: 'info',
  linkExpired: 'failure',
  pickerFailed: 'failure',
} as const

type DrivePickResultProps = {
  result: NonNullable<DriveHandoff['result']>
  request: string | undefined
  files: DriveHandoff['files']
}

/** Every failure reaches the waiting application as a cancelled pick. */
function DrivePickResult({ result, request, files }: DrivePickResultProps) {
  // An undefined `request` leaves no link: nothing is followed automatically, and the button
  // merely opens the application.
  const link =
    request &&
    (result === 'picked' ? drivePickerResultLink(request, files) : drivePickerCancelledLink(request))
  useAutomaticDesktopLink(link)
  // The hint under the button is for a finished or cancelled pick; the two failures go without it.
  const isDone = result === 'picked' || result === 'cancelled'
  return (
    <IntegrationResultCard
      outcome={LOOK[result]}
      title={result === 'picked' ? t('connectorResult.desktop.title') : t(`drivePick.${result}.title`)}
      body={t(`drivePick.${result}.body`)}
      backLabel={t('connectorResult.desktop.back')}
      fallback={isDone ? t('drivePick.fallback') : undefined}
      onBack={() => followDesktopLink(link ?? desktopOpenLink())}
    />
  )
}
