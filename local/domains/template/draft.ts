import { z } from 'zod'
import type { Call } from '../../core/call.ts'
import type { Module } from '../../core/module.ts'
import { invalid, refuse } from '../../core/refusal.ts'
import { draftTemplate } from '../../scripts/draft-template.ts'
import { findingsOf } from '../../scripts/findings.ts'
import { followUp } from '../../scripts/follow-up.ts'
import { playedFor } from '../../scripts/catalogue.ts'
import { readDocument } from '../../scripts/read-document.ts'
import { writeSections } from '../../scripts/write-note.ts'

/** A custom mode that somebody saved in Sorvanta. */
export type StoredSorvantaMode = {
  id: number
  user_id: number
  name: string
  is_for_team: boolean
  has_files: boolean
  text: string
}

declare module '../../core/world.ts' {
  interface Collections {
    sorvanta_modes: StoredSorvantaMode
  }
}

const LARGEST_FILE_BYTES = 10 * 1024 * 1024
const LONGEST_TEXT = 50_000

const SOURCE = z.object({ source_text: z.string().optional(), sorvanta_mode_id: z.int().optional() })
const SECTIONS = z.array(z.object({ name: z.string().min(1).max(255), instructions: z.string().nullish() }))

/** Templates made from an example or a saved mode, and invented notes that show what a template gives. */
export const templateDrafts: Module = ({ api, world }) => {
  api.post('note-templates/draft', async (call) => {
    const { text, title } = await readSource(call)
    if (text.length > LONGEST_TEXT) refuse('source_too_long')
    return draftTemplate(text, title) ?? refuse('template_not_recognised')
  })

  api.post('note-templates/preview', (call) => {
    const { sections } = call.read(z.object({ sections: SECTIONS.min(1).max(50) }))
    const contents = writeSections(
      findingsOf(playedFor(followUp).turns),
      sections.map(({ name }) => name),
    )
    return {
      sections: sections.map(({ name }, index) => ({
        name,
        content: contents[index] ?? '',
        sort_order: index + 1,
      })),
      output_language: 'en',
    }
  })

  api.get('note-templates/sorvanta-modes', (call) => {
    requireSorvanta(call)
    return world
      .collection('sorvanta_modes')
      .filter(({ user_id }) => user_id === call.user.id)
      .map(({ id, name, is_for_team, has_files }) => ({ id, name, is_for_team, has_files }))
  })
}

async function readSource(call: Call): Promise<{ text: string; title?: string }> {
  if (call.body === undefined) return { text: await readFile(call) }
  const { source_text, sorvanta_mode_id } = call.read(SOURCE)
  if (sorvanta_mode_id === undefined)
    return { text: source_text ?? invalid({ source_text: 'Paste an example.' }) }
  requireSorvanta(call)
  const mode = call.world.collection('sorvanta_modes').get(sorvanta_mode_id)
  if (mode?.user_id !== call.user.id) return refuse('sorvanta_custom_mode_not_found')
  return { text: mode.text, title: mode.name }
}

async function readFile(call: Call): Promise<string> {
  const file = (await call.form()).get('file')
  if (!(file instanceof File) || file.size > LARGEST_FILE_BYTES) return refuse('file_not_readable')
  const text = await readDocument(file.name, new Uint8Array(await file.arrayBuffer()))
  return text?.trim() ? text : refuse('file_not_readable')
}

function requireSorvanta({ user }: Call): void {
  if (!user.has_sorvanta_account) refuse('sorvanta_account_not_linked')
}
