import type { Hono } from 'hono'
import type { Environment } from './call.ts'
import type { Api } from './routes.ts'
import type { Sockets } from './sockets.ts'
import type { World } from '../world/world.ts'

export type Services = {
  world: World
  /** Endpoints below `/api`, with envelope, session and error answers. */
  api: Api
  /** Everything else that the port serves. */
  app: Hono<Environment>
  sockets: Sockets
}

/** A domain, or the stand-in of an outside service. */
export type Module = (services: Services) => void
