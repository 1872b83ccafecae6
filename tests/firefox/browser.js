#!/usr/bin/env node
// A stock Firefox as the journeys need it. The test runner starts this file in place of the browser, whose path is in
// FIREFOX_PATH.
//
// - The runner gives every window media features, which Firefox doesn't know yet, and takes that for a failure.
// - Without a sound card Firefox plays and hears nothing at all. Machines for tests have none.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { setTimeout as pause } from 'node:timers/promises'
import { WebSocket, WebSocketServer } from 'ws'

const UNKNOWN = 'emulation.setMediaFeaturesOverride'
const READY = /(?<=WebDriver BiDi listening on )ws:.*/

// The runner removes it, whatever becomes of the browser.
const folder = process.argv[process.argv.indexOf('--profile') + 1] ?? ''
const socket = join(folder, 'sound')
const env = { ...process.env, PULSE_RUNTIME_PATH: folder, PULSE_SERVER: `unix:${socket}` }
const soundCard = spawn(
  'pulseaudio',
  [
    '-n',
    '--daemonize=no',
    '--use-pid-file=no',
    '--exit-idle-time=-1',
    '--load=module-null-sink',
    `--load=module-native-protocol-unix auth-anonymous=1 socket=${socket}`,
  ],
  { stdio: ['ignore', 'ignore', 'inherit'], env },
)
const failed = once(soundCard, 'exit')
while (!existsSync(socket) && soundCard.exitCode === null) await Promise.race([failed, pause(20)])
if (soundCard.exitCode !== null) throw new Error('PulseAudio did not start.')

const browser = spawn(process.env.FIREFOX_PATH ?? 'firefox', process.argv.slice(2), {
  stdio: ['ignore', 'inherit', 'pipe'],
  env,
})
browser.on('close', (code) => {
  soundCard.kill()
  process.exit(code ?? 1)
})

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
