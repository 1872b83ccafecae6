import { useEffect } from 'react'
import { getDesktopScheme } from '@/services/desktop-app'
import { afterDrawn } from '@/utils/drawing/after-drawn'

// What the system browser tells the desktop application: the outcome of a consent page or of a pick.

const link = (target: string, values: Record<string, string> = {}) => {
  const query = new URLSearchParams(values).toString()
  return `${getDesktopScheme()}://${target}${query && `?${query}`}`
}

export const desktopCalendarClaimLink = (claim: string) =>
  `${link('calendar')}?claim=${encodeURIComponent(claim)}`

export const desktopCalendarStatusLink = (status: string) =>
  `${link('calendar')}?status=${encodeURIComponent(status)}`

export const desktopConnectorsLink = (connector: string, state: string) =>
  link('connectors', { connector, state })

/** Long names would make the address longer than a system takes. */
const SENT_NAME_MAX_LENGTH = 60

export const drivePickerResultLink = (request: string, files: readonly { id: string; name: string }[]) =>
  link('drive-picker', {
    request,
    files: JSON.stringify(
      files.map(({ id, name }) => ({ id, name: Array.from(name).slice(0, SENT_NAME_MAX_LENGTH).join('') })),
    ),
  })

export const drivePickerCancelledLink = (request: string) => link('drive-picker', { request, cancelled: '1' })

export const desktopOpenLink = () => link('open')

export const followDesktopLink = (address: string) => window.location.assign(address)

/** The browser asks whether to open the application, which stops the page: it is drawn first. */
export const useAutomaticDesktopLink = (address: string | undefined) =>
  useEffect(() => (address ? afterDrawn(() => followDesktopLink(address)) : undefined), [address])
