import { createApp } from './core/around.ts'
import { control } from './core/control.ts'
import type { Services } from './core/module.ts'
import { createApi } from './core/routes.ts'
import { type Listening, listen } from './core/server.ts'
import { Sockets } from './core/sockets.ts'
import { World } from './core/world.ts'
import { MODULES } from './modules.ts'
import { SEEDS } from './seeds/index.ts'

export type Options = { port?: number; seed?: string; webOrigin?: string }

/** Starts all services. Several may run side by side, each with its own world. */
export async function startServices({ port = 0, seed = 'demo', webOrigin }: Options = {}): Promise<
  Listening & { world: World }
> {
  const world = new World(SEEDS)
  const app = createApp(world)
  const sockets = new Sockets(world)
  const services: Services = { world, app, sockets, api: createApi(app, world) }
  control(app, world)
  for (const register of MODULES) register(services)
  const listening = await listen(app, sockets, port)
  world.origin = `http://localhost:${listening.port}`
  if (webOrigin) world.webOrigin = webOrigin
  world.reset(seed)
  return { ...listening, world }
}
