import type { PracticePart } from '../practice.ts'

export const noteTemplates: PracticePart = () => {}
