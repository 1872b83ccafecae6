/*
 * Turns an example text, an uploaded file or a saved mode into a template draft, and fills given
 * sections with sample content as a preview. Neither is stored: the result just goes back to the
 * caller. The routes for saved modes first require a linked account and then show only the
 * caller's own modes.
 */
import { z } from 'zod'
import type { Call } from '../../core/server/call.ts'
import type { Module } from '../../core/server/module.ts'
import { refuse } from '../../core/server/refusal.ts'
import { draftTemplate, type TemplateDraft } from '../../scripts/draft-template.ts'
import { findingsOf } from '../../scripts/findings.ts'
import { followUp } from '../../scripts/follow-up.ts'
import { playedFor } from '../../scripts/catalogue.ts'
import { readDocument } from '../../scripts/read-document.ts'
import { writeSections } from '../../scripts/write-note.ts'

/** A custom mode that somebody saved in Sorvanta. */
type StoredSorvantaMode = {
  id: number
  user_id: number
  name: string
  is_for_team: boolean
  has_files: boolean
  sections: { name: string; instructions: string | null }[]
}

/**
 * Adds the collection to the world's types only; no data is created here.
 */
declare module '../../core/world/world.ts' {
  interface Collections {
    sorvanta_modes: StoredSorvantaMode
  }
}

/**
 * 10,485,760 bytes; a file of exactly this size is still accepted.
 */
const LARGEST_FILE_BYTES = 10 * 1024 * 1024
/**
 * Counted in characters of the string, and applied to text read from a file as well as to text
 * sent directly.
 */
const LONGEST_TEXT = 50_000

const SOURCE = z.object({ source_text: z.string().optional(), sorvanta_mode_id: z.int().optional() })
const SECTIONS = z.array(z.object({ name: z.string().min(1).max(255), instructions: z.string().nullish() }))

/** Templates made from an example or a saved mode, and invented notes that show what a template gives. */
export const templateDrafts: Module = ({ api, world }) => {
  api.post('note-templates/draft', async (call) => {
    const { source_text, sorvanta_mode_id } = call.read(SOURCE)
    // The sources have an order: a mode wins over text, and text over a file. Both fields are
    // optional so that an upload can come through with neither.
    if (sorvanta_mode_id !== undefined) return fromMode(call, sorvanta_mode_id)
    const text = source_text ?? (await readFile(call))
    if (text.length > LONGEST_TEXT) refuse('source_too_long')
    return draftTemplate(text) ?? refuse('template_not_recognised')
  })

  api.post('note-templates/preview', (call) => {
    const { sections } = call.read(z.object({ sections: SECTIONS.min(1).max(50) }))
    // The findings come from a fixed conversation. `contents` matches the sections by position, so
    // the names must be passed in the order in which they are mapped below.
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

function fromMode(call: Call, modeId: number): TemplateDraft {
  requireSorvanta(call)
  const mode = call.world.collection('sorvanta_modes').get(modeId)
  if (mode?.user_id !== call.user.id) return refuse('sorvanta_custom_mode_not_found')
  // Saved sections have no number of their own, so their position gives it, counted from 1.
  const sections = mode.sections.map((section, index) => ({ ...section, sort_order: index + 1 }))
  return { name: mode.name, description: null, sections }
}

async function readFile(call: Call): Promise<string> {
  // A body that was read as JSON is no form.
  const file = call.body === undefined ? (await call.form()).get('file') : null
  // `get` may give null or plain text instead of an upload, and `instanceof` catches both. The
  // size is checked before the content is loaded into memory.
  if (!(file instanceof File) || file.size > LARGEST_FILE_BYTES) return refuse('file_not_readable')
  const text = await readDocument(file.name, new Uint8Array(await file.arrayBuffer()))
  // Text of nothing but white space counts as unreadable; other text is returned untrimmed.
  return text?.trim() ? text : refuse('file_not_readable')
}

function requireSorvanta({ user }: Call): void {
  if (!user.has_sorvanta_account) refuse('sorvanta_account_not_linked')
}
