import { findUserByEmail } from './core/people/accounts.ts'
import { openBearerSession } from './core/people/sessions.ts'
import { startServices } from './services.ts'

/** The demo practice on a free port, for tests that act as several people. */
export async function startDemo() {
  const services = await startServices()
  const { world } = services

  const request = (token: string, method: string, path: string, body?: unknown) =>
    fetch(`${world.origin}/api/${path}`, {
      method,
      headers: {
        'Content-Type': 'application/json',
        'X-Client': 'desktop',
        Authorization: `Bearer ${token}`,
      },
      body: JSON.stringify(body),
    })

  const send = async (token: string, method: string, path: string, body?: unknown) => {
    const response = await request(token, method, path, body)
    const answer = JSON.parse((await response.text()) || '{}')
    return { status: response.status, data: answer.data, code: answer.error?.code }
  }

  const tokenOf = (name: string) => {
    const user = findUserByEmail(world, `${name}@demo.example`)
    if (!user) throw new Error(`Nobody is called "${name}".`)
    return openBearerSession(world, user.id)
  }

  return {
    ...services,
    /** Calls with any token, or with `''` as a visitor. */
    send,
    /** Calls as one of the people of the demo practice. */
    as: (name: string) => {
      const token = tokenOf(name)
      return (method: string, path: string, body?: unknown) => send(token, method, path, body)
    },
    /** The answer of a POST as it comes, for event streams. */
    openStream: (name: string, path: string, body: unknown) => request(tokenOf(name), 'POST', path, body),
    lastMail: () => world.log.all().findLast((entry) => entry.kind === 'mail'),
  }
}
