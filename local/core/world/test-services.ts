import { createApp } from '../server/around.ts'
import { control } from '../server/control.ts'
import type { Module } from '../server/module.ts'
import { newUser } from '../people/new-user.ts'
import { createApi } from '../server/routes.ts'
import { listen } from '../server/server.ts'
import { openBearerSession } from '../people/sessions.ts'
import { Sockets } from '../server/sockets.ts'
import { World } from './world.ts'

/** The core alone with the endpoints of one test, on a free port, and one user who is signed in by bearer token. */
export async function startTestServices(register: Module) {
  const world = new World({
    demo: (built) =>
      void newUser(built, { id: 1, name: 'Ada', email_address: 'ada@demo.example', baa_covered: true }),
  })
  const app = createApp(world)
  const sockets = new Sockets(world)
  control(app, world)
  register({ world, app, sockets, api: createApi(app, world) })
  world.reset('demo')
  const { port, close } = await listen(app, sockets, 0)
  const address = `http://localhost:${port}`
  const token = openBearerSession(world, 1)

  const call = (method: string, path: string, json?: unknown) =>
    fetch(address + path, {
      method,
      headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
      body: JSON.stringify(json),
    })

  return {
    world,
    address,
    close,
    call,
    /** What an endpoint answers, as status and body. */
    answer: async (method: string, path: string, body?: unknown) => {
      const response = await call(method, path, body)
      const text = await response.text()
      return { status: response.status, body: text === '' ? null : (JSON.parse(text) as unknown) }
    },
    /** One operation of the control interface. */
    control: async (operation: object) => {
      const response = await fetch(`${address}/__local`, { method: 'POST', body: JSON.stringify(operation) })
      return { status: response.status, body: (await response.json()) as unknown }
    },
  }
}
