import type { PracticePart } from '../practice.ts'

export const patientFiles: PracticePart = () => {}
