import type { DockEdge } from '../dock/dock-edges'
import type { PillMode } from './pill-mode'

/** Beside what a card hangs. */
export type CardContext = { edge: DockEdge; mode: PillMode; isOpen: boolean; isSheetOpen: boolean }
