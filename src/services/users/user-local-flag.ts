import { create } from 'zustand'
import { readLocal, writeLocal } from '@/utils/storage/local-storage'
import { useMe } from './queries'

const SET = '1'

/** Flags set since the page was opened: every component sees them at once, also when storage is closed. */
const useKeysSetHere = create<{ keys: readonly string[] }>(() => ({ keys: [] }))

/**
 * Something that a user has done once on this device, kept in local storage under a key made from the user's id.
 * Nothing is known before the user is.
 */
export function useUserLocalFlag(keyOf: (userId: number) => string, extras?: { enabled?: boolean }) {
  const { data: user } = useMe(extras)
  const key = user && keyOf(user.id)
  const isSetHere = useKeysSetHere(({ keys }) => key !== undefined && keys.includes(key))

  return {
    isReady: key !== undefined,
    isSet: isSetHere || (key !== undefined && readLocal(key) === SET),
    set: () => {
      if (key !== undefined) store(key)
    },
  }
}

function store(key: string) {
  useKeysSetHere.setState(({ keys }) => ({ keys: [...keys, key] }))
  writeLocal(key, SET)
}
