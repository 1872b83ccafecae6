/*
 * Maps the names a world can be reset to onto their seed functions.
 */
import type { Seed } from '../core/world/world.ts'
import { demo } from './demo.ts'
import { empty } from './empty.ts'
import { live } from './live.ts'
import { many } from './many.ts'

export const SEEDS: Record<string, Seed> = { demo, empty, live, many }
