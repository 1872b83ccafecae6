import type { PracticePart } from '../practice.ts'

export const patients: PracticePart = () => {}
