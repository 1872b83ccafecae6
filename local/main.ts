import { parseArgs } from 'node:util'
import { startServices } from './services.ts'

if (process.env.NODE_ENV === 'production')
  throw new Error('The local services are no backend for production.')

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4100' },
    seed: { type: 'string', default: 'demo' },
    web: { type: 'string' },
    'web-origin': { type: 'string' },
  },
})

const { port, world } = await startServices({
  port: Number(values.port),
  seed: values.seed,
  webOrigin: values['web-origin'],
})
console.log(
  `Local services: http://localhost:${port}/__local/ (${world.collection('users').all().length} accounts)`,
)
