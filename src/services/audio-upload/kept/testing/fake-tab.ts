import { vi } from 'vitest'
import { standIn } from '@/config/testing/stand-in'

/** A tab with a storage of its own. Gives what returns to it, as the browser does with a tab that was closed. */
export function openTab() {
  const kept = new Map<string, string>()
  const storage = standIn<Storage>({
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, value: string) => void kept.set(key, value),
    removeItem: (key: string) => void kept.delete(key),
  })
  const show = () => void vi.stubGlobal('sessionStorage', storage)
  show()
  return show
}
