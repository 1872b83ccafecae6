import { createApp } from './core/server/around.ts'
import { control } from './core/server/control.ts'
import type { Services } from './core/server/module.ts'
import { createApi } from './core/server/routes.ts'
import { type Listening, listen } from './core/server/server.ts'
import { Sockets } from './core/server/sockets.ts'
import { World } from './core/world/world.ts'
import { MODULES } from './modules.ts'
import { preview } from './outside/preview.ts'
import { prepareBlankRecords } from './seeds/blank-records.ts'
import { SEEDS } from './seeds/index.ts'

export type Options = {
  /** 0, the default, takes a free port. */
  port?: number
  seed?: string
  /** Folder of the built pages: then this port serves them, too. */
  web?: string
  /** Until it has ended, there are no pages to serve. */
  building?: Promise<unknown>
  /** Where links in mails, consent pages and hand-offs lead. */
  webOrigin?: string
}

/** Starts all services. Several may run side by side, each with its own world. */
export async function startServices(options: Options = {}): Promise<Listening & { world: World }> {
  const { port = 0, seed = 'demo', web, building, webOrigin } = options
  const world = new World(SEEDS)
  const app = createApp(world)
  const sockets = new Sockets(world)
  const services: Services = { world, app, sockets, api: createApi(app, world) }
  control(app, world)
  for (const register of MODULES) register(services)
  if (web) preview(app, web, building)
  prepareBlankRecords(world)
  const listening = await listen(app, sockets, port)
  world.origin = `http://localhost:${listening.port}`
  world.webOrigin = webOrigin ?? (web ? world.origin : 'http://localhost:5173')
  world.reset(seed)
  return { ...listening, world }
}
