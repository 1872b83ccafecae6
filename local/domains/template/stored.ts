/**
 * Describes a note template as it is stored, with its sections inside the record, and adds the
 * collection to the world's types.
 */
export type TemplateSection = { id: number; name: string; instructions: string | null; sort_order: number }

export type StoredTemplate = {
  id: number
  name: string
  description: string | null
  scope: 'personal' | 'team' | 'system'
  /** Null for a system template. */
  user_id: number | null
  team_id: number | null
  sections: TemplateSection[]
  created_at: string
  updated_at: string
}

declare module '../../core/world/world.ts' {
  interface Collections {
    note_templates: StoredTemplate
  }
}
