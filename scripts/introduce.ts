import { resolve } from 'node:path'
import { signInList } from '../local/accounts.ts'
import type { World } from '../local/core/world/world.ts'
import { hearOwnWords } from '../local/hear-own-words.ts'
import { buildExtension, EXTENSION } from './kept-builds.ts'

/** Readies what the running product has beside its pages, and says how to begin. */
export async function introduce(world: World): Promise<string> {
  const [hearing, hasExtension] = await Promise.all([hearOwnWords(world), buildExtension(world.webOrigin)])
  return `
Halvend runs at ${world.webOrigin}/

Who can sign in:
${signInList(world)}

${hearing}

Mails, switches and one-click sign-in: ${world.origin}/__local/
${hasExtension ? HOW_TO_LOAD_EXTENSION : ''}Ctrl+C ends everything.`
}

const HOW_TO_LOAD_EXTENSION = `
Browser extension for video calls, in Chrome or Edge: open chrome://extensions, switch on "Developer mode",
press "Load unpacked" and choose ${resolve(EXTENSION)}

`
