import { useSearch } from '@tanstack/react-router'
import { useEffect } from 'react'
import { ENTRY_BRANDS, readEntryBrand, saveEntryBrand, type EntryBrand } from './entry-brands'

/** The brand that the visitor came from, in this tab. */
export function useEntryBrand(): EntryBrand | undefined {
  const { from } = useSearch({ from: '/(public)/_guest' })
  useEffect(() => {
    if (from) saveEntryBrand(from)
  }, [from])
  const key = from ?? readEntryBrand()
  return key && ENTRY_BRANDS[key]
}
