import { sanitizeRoute } from '@/utils/sanitize-route'

/**
 * What may leave the page of the address that an element points to. Only our own pages stay: a mailbox, a telephone
 * number or a patient portal says who somebody is, and a picture inside an address may be a scanned record.
 */
export const maskLink = (address: string) => (address.split(',').every(isOurs) ? sanitizeRoute(address) : '')

/** Protocols count, too: the desktop application's pages are files, which have no origin. */
function isOurs(address: string) {
  const page = window.location
  if (!URL.canParse(address, page.href)) return false
  const { protocol, host } = new URL(address, page.href)
  return protocol === page.protocol && host === page.host
}
