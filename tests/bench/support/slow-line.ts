import { connect, createServer, type Socket } from 'node:net'

/** So much is under way at most. The rest waits with whoever sends it. */
const UNDER_WAY_MS = 500

/**
 * Stands between a browser and the services. The browser's own throttling leaves WebSockets alone, and a line that is shared
 * by all requests is slower for each. Speeds are in bytes a millisecond.
 */
export async function openSlowLine(servicesPort: number) {
  const line = { up: Infinity, down: Infinity, latencyMs: 0 }
  const isFreeAt = { up: 0, down: 0 }

  function pass(from: Socket, to: Socket, way: 'up' | 'down') {
    const waitMs = () => Math.max(0, isFreeAt[way] - performance.now())
    from.on('data', (data) => {
      isFreeAt[way] = performance.now() + waitMs() + data.length / line[way]
      setTimeout(() => to.write(data), waitMs() + line.latencyMs)
      if (waitMs() <= UNDER_WAY_MS) return
      from.pause()
      setTimeout(() => from.resume(), waitMs() - UNDER_WAY_MS)
    })
    from.on('close', () => setTimeout(() => to.end(), waitMs() + line.latencyMs))
    from.on('error', () => to.destroy())
  }

  const server = createServer((browser) => {
    const services = connect(servicesPort, '127.0.0.1')
    pass(browser, services, 'up')
    pass(services, browser, 'down')
  })
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve))
  const address = server.address()
  const port = typeof address === 'object' ? address?.port : undefined
  return { origin: `http://localhost:${port}`, line, close: () => void server.close() }
}
