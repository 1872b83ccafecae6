import type { PracticePart } from '../practice.ts'

export const visits: PracticePart = () => {}
