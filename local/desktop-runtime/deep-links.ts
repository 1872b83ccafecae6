import type { Page } from 'playwright-core'

const WEB_SCHEMES = ['http:', 'https:', 'about:', 'data:', 'blob:', 'file:']

/** Stands for the operating system, which hands a link of another scheme from the browser to its program. */
export async function followDeepLinks(page: Page, open: (link: string) => void): Promise<void> {
  const client = await page.context().newCDPSession(page)
  await client.send('Page.enable')
  client.on('Page.frameRequestedNavigation', ({ url }) => {
    if (!WEB_SCHEMES.includes(new URL(url).protocol)) open(url)
  })
}
