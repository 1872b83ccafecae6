import { test as base, type Page } from '@playwright/test'
import { startServices } from '../local/services.ts'

type Services = Awaited<ReturnType<typeof startServices>>

/** What a journey does to its own practice, as `POST /__local` takes it. */
type Control = (...operations: object[]) => Promise<unknown[]>

type Journey = {
  /** Signs the page in at once, without the forms. */
  signIn: (name: string) => Promise<void>
  control: Control
  /** Entries of the services' log: mails, requests, events, socket messages. */
  log: (query?: string) => Promise<LogEntry[]>
}

export type LogEntry = { at: string; kind: string } & Record<string, unknown>

/** Each worker has local services with the built pages of its own; each test starts in a fresh practice. */
export const test = base.extend<Journey, { services: Services }>({
  services: [
    // oxlint-disable-next-line no-empty-pattern -- the runner reads the parameter's form
    async ({}, use) => {
      const services = await startServices({ web: 'dist/preview' })
      await use(services)
      await services.close()
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ services }, use) => {
    services.world.reset('demo')
    await use(services.world.origin)
  },
  signIn: async ({ page, baseURL }, use) => {
    await use((name) => signIn(page, `${baseURL}`, name))
  },
  control: async ({ baseURL }, use) => {
    await use(async (...operations) => {
      const answer = await fetch(`${baseURL}/__local`, { method: 'POST', body: JSON.stringify(operations) })
      if (!answer.ok) throw new Error(await answer.text())
      return answer.json() as Promise<unknown[]>
    })
  },
  log: async ({ baseURL }, use) => {
    await use(async (query = '') => {
      const answer = await fetch(`${baseURL}/__local/log?${query}`)
      return answer.json() as Promise<LogEntry[]>
    })
  },
})

export { expect } from '@playwright/test'

async function signIn(page: Page, address: string, name: string): Promise<void> {
  const answer = await page.request.post(`${address}/api/auth/dev-login`, {
    data: { email: `${name}@demo.example`, client_type: 'web' },
  })
  if (!answer.ok()) throw new Error(`${name} could not sign in: ${await answer.text()}`)
}
