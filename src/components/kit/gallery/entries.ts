import type { ComponentType } from 'react'

export const GROUPS = ['Foundations', 'Actions', 'Status', 'Overlays', 'Forms', 'Data', 'Text'] as const

/**
 * One file in entries/ for each component, exporting its `entry`:
 * `export const entry: GalleryEntry = { name: 'Button', group: 'Actions', examples: { Variants, Sizes } }`
 */
export type GalleryEntry = {
  name: string
  group: (typeof GROUPS)[number]
  /** Each example under its heading; overlays show their trigger. */
  examples: Record<string, ComponentType>
}

const modules = import.meta.glob<{ entry: GalleryEntry }>('./entries/*.tsx', { eager: true })

export const entries = Object.entries(modules)
  .map(([path, { entry }]) => ({ ...entry, slug: path.replace(/^.*\/|\.tsx$/g, '') }))
  .toSorted((a, b) => GROUPS.indexOf(a.group) - GROUPS.indexOf(b.group) || a.name.localeCompare(b.name))
