// For changing the pages: their modules are replaced while one works. The services run beside them, until Ctrl+C.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { setTimeout as wait } from 'node:timers/promises'
import { startServices } from '../local/services.ts'
import { readBuildSettings } from './build-settings.ts'
import { findFreePort, isTaken } from './free-port.ts'
import { introduce } from './introduce.ts'

const port = await findFreePort(5173)
const { world, close } = await startServices({
  port: await findFreePort(4100),
  webOrigin: `http://localhost:${port}`,
})

const settings = Object.entries(readBuildSettings('local')).map(([name, value]) => [
  name,
  value
    .replaceAll('http://localhost:5173', world.webOrigin)
    .replaceAll('localhost:4100', new URL(world.origin).host),
])

// A process of its own: the loader that runs this script would also rewrite the build tool's modules.
const pages = spawn('vite', ['--port', `${port}`, '--logLevel', 'error', '--bypass-lock'], {
  stdio: ['ignore', 'inherit', 'inherit'],
  env: { ...process.env, ...Object.fromEntries(settings) },
  shell: process.platform === 'win32',
})
pages.once('exit', (code) => process.exit(code ?? 0))

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => {
    pages.removeAllListeners('exit').kill()
    void Promise.allSettled([once(pages, 'exit'), close()]).then(() => process.exit(0))
  })
}

await introduce(world, pagesAnswer())

async function pagesAnswer(): Promise<void> {
  while (!(await isTaken(port))) await wait(100)
}
