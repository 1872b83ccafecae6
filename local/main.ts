import { parseArgs } from 'node:util'
import { signInList } from './accounts.ts'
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
  console.log(`Local services: ${world.origin}/__local/\n\nWho can sign in:\n${signInList(world)}`)
} catch (error) {
  const isTaken = error instanceof Error && 'code' in error && error.code === 'EADDRINUSE'
  if (!isTaken) throw error
  console.error(`Port ${values.port} is taken. Stop what runs there, or choose another with --port.`)
  process.exit(1)
}
