import { z } from 'zod'

/** In the order of menus and filters. */
export const VISIT_TYPE = { InPerson: 'in_person', Telehealth: 'telehealth', Dictation: 'dictation' } as const
export const visitTypeSchema = z.enum(VISIT_TYPE)
export type VisitType = z.infer<typeof visitTypeSchema>

/** Who is heard in a session of each type. Whoever has to know asks the rules below; a new type is decided here. */
const HEARD: Record<VisitType, 'room' | 'call' | 'clinician'> = {
  in_person: 'room',
  telehealth: 'call',
  dictation: 'clinician',
}

type Typed = { visitType?: VisitType | null }

/** The patient speaks from elsewhere. */
export const isCallVisit = ({ visitType }: Typed) => !!visitType && HEARD[visitType] === 'call'
/** Nobody takes part but the clinician. */
export const isDictationVisit = ({ visitType }: Typed) => !!visitType && HEARD[visitType] === 'clinician'
