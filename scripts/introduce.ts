import { resolve } from 'node:path'
import { signInList } from '../local/accounts.ts'
import type { World } from '../local/core/world/world.ts'
import { hearOwnWords } from '../local/hear-own-words.ts'
import { buildExtension, EXTENSION } from './kept-builds.ts'

/** Readies what the running product has beside its pages, and says how to begin once these are there. */
export async function introduce(world: World, pages: Promise<unknown>): Promise<void> {
  const [hasExtension] = await Promise.all([buildExtension(world.webOrigin), pages])
  console.log(`
Halvend runs at ${world.webOrigin}/

Who can sign in:
${signInList(world)}

Mails, switches and one-click sign-in: ${world.origin}/__local/
${hasExtension ? HOW_TO_LOAD_EXTENSION : ''}Ctrl+C ends everything.
`)
  // Takes seconds, in which people sign in.
  console.log(await hearOwnWords(world))
}

const HOW_TO_LOAD_EXTENSION = `
Browser extension for video calls, in Chrome or Edge: open chrome://extensions, switch on "Developer mode",
press "Load unpacked" and choose ${resolve(EXTENSION)}

`
