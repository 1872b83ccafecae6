import type { PracticePart } from '../practice.ts'

export const chats: PracticePart = () => {}
