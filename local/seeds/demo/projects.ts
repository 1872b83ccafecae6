import type { PracticePart } from '../practice.ts'

export const projects: PracticePart = () => {}
