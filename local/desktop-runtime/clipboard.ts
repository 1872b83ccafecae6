/*
 * Keeps copied text in the shared system state, and on a screen writes it to the clipboard of a
 * browser page too, if one is open.
 */
import type { Clipboard } from 'electron'
import { copyOnScreen } from './on-screen.ts'
import { readOptions } from './options.ts'
import { anyPage } from './pages.ts'
import type { StandsFor } from './stands-for.ts'
import { system } from './system.ts'

export const clipboard = {
  async writeText(text: string) {
    // Comes before the store, so a refused write leaves the earlier text readable.
    if (system.isClipboardHeld) throw new Error('The clipboard is held by another program.')
    system.clipboard = text
    // On a screen other programs can paste it, too.
    const page = readOptions().isHeadless ? undefined : await anyPage()
    if (page) await copyOnScreen(page, text)
  },
  readText: async () => system.clipboard,
} satisfies StandsFor<Clipboard>
