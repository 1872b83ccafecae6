import type { Seed } from '../core/world.ts'
import { demo } from './demo.ts'

export const SEEDS: Record<string, Seed> = { demo }
