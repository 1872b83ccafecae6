// Compiles the shell where the platform's own runtime starts it: `npx electron .`, on a machine that has it.
import { fileURLToPath } from 'node:url'
import { buildShell } from './build-shell.ts'

await buildShell(fileURLToPath(new URL('../../desktop/build', import.meta.url)))
