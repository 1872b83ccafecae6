#!/usr/bin/env node
// A stock Firefox as the test runner wants it: the runner gives every window media features, which Firefox doesn't know
// yet, and takes that for a failure. All else goes through. The runner starts this file in place of the browser, with
// the browser's path in FIREFOX_PATH.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { createInterface } from 'node:readline'
import { WebSocket, WebSocketServer } from 'ws'

const UNKNOWN = 'emulation.setMediaFeaturesOverride'
const READY = /(?<=WebDriver BiDi listening on )ws:.*/

const browser = spawn(process.env.FIREFOX_PATH ?? 'firefox', process.argv.slice(2), {
  stdio: ['ignore', 'inherit', 'pipe'],
})
browser.on('close', (code) => process.exit(code ?? 1))

for await (const line of createInterface({ input: browser.stderr })) {
  const [address] = READY.exec(line) ?? []
  console.error(address ? line.replace(address, await relay(address)) : line)
}

/** @param {string} address */
async function relay(address) {
  const server = new WebSocketServer({ host: '127.0.0.1', port: 0 })
  await once(server, 'listening')
  server.on('connection', (runner, { url }) => {
    const firefox = new WebSocket(`${address}${url}`, { perMessageDeflate: false })
    const isOpen = once(firefox, 'open')
    runner.on('message', async (/** @type {Buffer} */ message) => {
      const { id, method } = JSON.parse(message.toString())
      await isOpen
      if (method === UNKNOWN) runner.send(JSON.stringify({ type: 'success', id, result: {} }))
      else firefox.send(message, { binary: false })
    })
    firefox.on('message', (message) => runner.send(message, { binary: false }))
    runner.on('close', () => firefox.close())
    firefox.on('close', () => runner.close())
  })
  const { port } = /** @type {import('node:net').AddressInfo} */ (server.address())
  return `ws://127.0.0.1:${port}`
}
