// The whole product on this machine: local services beside the web application, until Ctrl+C.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { resolve } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { signInList } from '../local/accounts.ts'
import { hearOwnWords } from '../local/hear-own-words.ts'
import { startServices } from '../local/services.ts'

const SERVICES_PORT = 4100
const PAGES_PORT = 5173

const services = await startServices({ port: SERVICES_PORT }).catch((error: NodeJS.ErrnoException) => {
  if (error.code !== 'EADDRINUSE') throw error
  return stopForTakenPort(SERVICES_PORT)
})

if (await isAnswering(PAGES_PORT)) stopForTakenPort(PAGES_PORT)

const hearing = hearOwnWords(services.world)

// A process of its own: the loader that runs this script would also rewrite the build tool's modules.
const pages = spawn('vite', ['--port', `${PAGES_PORT}`, '--logLevel', 'error', '--bypass-lock'], {
  stdio: ['ignore', 'inherit', 'inherit'],
  shell: process.platform === 'win32',
})
pages.once('exit', (code) => process.exit(code ?? 0))

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => {
    pages.removeAllListeners('exit').kill()
    void Promise.allSettled([once(pages, 'exit'), services.close()]).then(() => process.exit(0))
  })
}

const extension = spawn('tsx', ['extension/build/main.ts'], {
  stdio: ['ignore', 'ignore', 'inherit'],
  env: { ...process.env, HALVEND_APP_URL: `http://localhost:${PAGES_PORT}` },
  shell: process.platform === 'win32',
})
const [extensionStatus] = await once(extension, 'exit')

while (!(await isAnswering(PAGES_PORT))) await wait(100)
console.log(`
Halvend runs at http://localhost:${PAGES_PORT}/

Who can sign in:
${signInList(services.world)}

${await hearing}

Mails, switches and one-click sign-in: ${services.world.origin}/__local/
${extensionStatus === 0 ? howToLoadExtension() : ''}Ctrl+C ends everything.`)

function howToLoadExtension(): string {
  return `
Browser extension for video calls, in Chrome or Edge: open chrome://extensions, switch on "Developer mode",
press "Load unpacked" and choose ${resolve('extension/dist')}

`
}

function isAnswering(port: number): Promise<boolean> {
  return fetch(`http://localhost:${port}/`).then(
    () => true,
    () => false,
  )
}

function stopForTakenPort(port: number): never {
  console.error(`Port ${port} is taken. Stop what runs there, then try again.`)
  process.exit(1)
}
