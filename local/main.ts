import { parseArgs } from 'node:util'
import type { World } from './core/world.ts'
import { startServices } from './services.ts'

if (process.env.NODE_ENV === 'production') {
  console.error(
    'The local services are no backend for production: they refuse to start with NODE_ENV=production.',
  )
  process.exit(1)
}

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4100' },
    seed: { type: 'string', default: 'demo' },
    web: { type: 'string' },
    'web-origin': { type: 'string' },
  },
})

try {
  const { seed, web, 'web-origin': webOrigin } = values
  const { world } = await startServices({ port: Number(values.port), seed, web, webOrigin })
  console.log(`Local services: ${world.origin}/__local/\n\nWho can sign in:\n${accounts(world)}`)
} catch (error) {
  const isTaken = error instanceof Error && 'code' in error && error.code === 'EADDRINUSE'
  if (!isTaken) throw error
  console.error(`Port ${values.port} is taken. Stop what runs there, or choose another with --port.`)
  process.exit(1)
}

function accounts(world: World): string {
  const shown = world.collection('users').filter(({ is_deleted }) => !is_deleted)
  const widest = Math.max(...shown.map(({ email_address }) => email_address.length))
  return shown
    .map(({ email_address, name, password, one_time_code }) => {
      const code = one_time_code ? `, one-time code ${one_time_code}` : ''
      return `  ${email_address.padEnd(widest)}  ${password}  ${name}${code}`
    })
    .join('\n')
}
