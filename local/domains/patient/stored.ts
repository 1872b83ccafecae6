import type { EditStamp } from '../../core/people/people.ts'

export type HistoryKind =
  | 'allergies'
  | 'chronic_conditions'
  | 'hospitalizations'
  | 'medications'
  | 'referrals'
  | 'surgeries'

/** One line of a patient's history; its own fields depend on the kind. */
export type HistoryEntry = EditStamp & { id: number; [field: string]: unknown }

export type StoredPatient = EditStamp &
  Record<HistoryKind, HistoryEntry[]> & {
    id: number
    team_id: number
    first_name: string
    last_name: string
    date_of_birth: string | null
    memory: string | null
    is_enabled: boolean
    created_by_id: number | null
    created_at: string
    care_team_ids: number[]

    /** Hidden: the consultation that is heard when they come (`spanish`). */
    script: string | null
  }

declare module '../../core/world/world.ts' {
  interface Collections {
    patients: StoredPatient
  }
}

export function newPatient(
  given: Partial<StoredPatient> & Pick<StoredPatient, 'team_id' | 'first_name' | 'last_name' | 'created_at'>,
): Omit<StoredPatient, 'id'> {
  return {
    date_of_birth: null,
    memory: null,
    is_enabled: true,
    created_by_id: null,
    care_team_ids: [],
    allergies: [],
    chronic_conditions: [],
    hospitalizations: [],
    medications: [],
    referrals: [],
    surgeries: [],
    edited_at: null,
    edited_by: null,
    script: null,
    ...given,
  }
}
