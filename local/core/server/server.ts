/*
 * Serves one app and its sockets on both loopback addresses under a single port. `listen` starts
 * the servers one after the other, and the port that the first one gets is the port asked of the
 * second. If a start fails for any reason but missing IPv6, the servers already up are stopped and
 * the error goes to the caller.
 */
import { createServer, type Server } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import type { Hono } from 'hono'
import type { Environment } from './call.ts'
import type { Sockets } from './sockets.ts'

/** Both loopback addresses: browsers take either for `localhost`. */
const ADDRESSES = ['127.0.0.1', '::1']

export type Listening = { port: number; close: () => Promise<void> }

export async function listen(app: Hono<Environment>, sockets: Sockets, port: number): Promise<Listening> {
  const servers: Server[] = []
  const close = async () => {
    await Promise.all(servers.map(stop))
  }
  let taken = port
  for (const address of ADDRESSES) {
    const listener = getRequestListener(app.fetch, { overrideGlobalObjects: false })
    const server = createServer((request, response) => void listener(request, response))
    // Browsers keep connections for later calls; closing them early would race with those.
    server.keepAliveTimeout = 60_000
    // Attached before the server listens, so no upgrade request can come in unheard.
    sockets.attach(server)
    try {
      // With port 0 the system picks a free one, say 50123, and `::1` is then asked for 50123 too.
      taken = await start(server, taken, address)
      servers.push(server)
    } catch (error) {
      const code = error instanceof Error && 'code' in error ? error.code : undefined
      // A machine without IPv6 answers on the other address alone.
      if (address === '::1' && (code === 'EADDRNOTAVAIL' || code === 'EAFNOSUPPORT')) continue
      await close()
      throw error
    }
  }
  return { port: taken, close }
}

function start(server: Server, port: number, address: string): Promise<number> {
  return new Promise((resolve, reject) => {
    server.once('error', reject)
    server.listen(port, address, () => {
      const bound = server.address()
      resolve(typeof bound === 'object' && bound ? bound.port : port)
    })
  })
}

function stop(server: Server): Promise<void> {
  return new Promise((resolve) => {
    server.close(() => resolve())
    // `close` calls back only when its connections have ended; this ends the HTTP ones now.
    server.closeAllConnections()
  })
}
