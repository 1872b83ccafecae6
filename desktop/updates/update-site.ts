/** Windows packages carry no signature that is checked: over plain HTTP anybody in the network could hand over a program. */
export function isSafeUpdateSite(address: string): boolean {
  const site = URL.parse(address)
  return site?.protocol === 'https:' || ['localhost', '127.0.0.1', '[::1]'].includes(site?.hostname ?? '')
}
