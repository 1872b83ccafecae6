// The whole product on this machine, until Ctrl+C: local services that serve the built pages, too.
import { startServices } from '../local/services.ts'
import { findFreePort } from './free-port.ts'
import { introduce } from './introduce.ts'
import { buildPages, PAGES } from './kept-builds.ts'

const building = buildPages()
const { world, close } = await startServices({ port: await findFreePort(5173), web: PAGES, building })
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => void close().then(() => process.exit(0)))
}

const pages = building.then((isBuilt) => {
  if (!isBuilt) process.exit(1)
})
await introduce(world, pages)
