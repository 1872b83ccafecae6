import { readLocal, writeLocal } from '@/utils/storage/local-storage'

/** The screen edges at whose middle the widget docks. Of two that are equally near, the earlier one wins. */
export const DOCK_EDGES = ['left', 'right', 'bottom'] as const
export type DockEdge = (typeof DOCK_EDGES)[number]

export const DEFAULT_DOCK_EDGE: DockEdge = 'left'

const STORAGE_KEY = 'wp-tide-dock'

/** Half of the resting pill is this far in from its edge. */
const DOCK_POINT_INSET = 10

export type Point = { x: number; y: number }
export type Size = { width: number; height: number }

export const isDockEdge = (value: unknown): value is DockEdge => DOCK_EDGES.some((edge) => edge === value)

export function readDockEdge(): DockEdge {
  const stored = readLocal(STORAGE_KEY)
  return isDockEdge(stored) ? stored : DEFAULT_DOCK_EDGE
}

export const writeDockEdge = (edge: DockEdge) => writeLocal(STORAGE_KEY, edge)

export function getDockPoint(edge: DockEdge, { width, height }: Size): Point {
  if (edge === 'bottom') return { x: width / 2, y: height - DOCK_POINT_INSET }
  return { x: edge === 'left' ? DOCK_POINT_INSET : width - DOCK_POINT_INSET, y: height / 2 }
}

export function nearestDockEdge({ x, y }: Point, screen: Size): DockEdge {
  const distanceTo = (edge: DockEdge) => {
    const point = getDockPoint(edge, screen)
    return Math.hypot(point.x - x, point.y - y)
  }
  return DOCK_EDGES.reduce((nearest, edge) => (distanceTo(edge) < distanceTo(nearest) ? edge : nearest))
}
