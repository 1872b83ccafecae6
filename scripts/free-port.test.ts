/*
 * Occupies a real port on each loopback address in turn to see it skipped.
 */
import { once } from 'node:events'
import { createServer } from 'node:net'
import { expect, test } from 'vitest'
import { findFreePort } from './free-port.ts'

test.each(['127.0.0.1', '::1'])('a port that is taken at %s is passed over', async (address) => {
  const server = createServer().listen(0, address)
  await once(server, 'listening')
  const bound = server.address()
  const port = typeof bound === 'object' && bound ? bound.port : 0
  expect(await findFreePort(port)).toBeGreaterThan(port)
  server.close()
  await once(server, 'close')
  // The same port is free again once the server has closed, so the listener alone caused the skip.
  expect(await findFreePort(port)).toBe(port)
})
