import { z } from 'zod'
import { tabStorage } from '@/utils/storage/local-storage'

/** Older products of the maker, whose users arrive with `?from=`. */
export const entryBrandSchema = z.enum(['pelmora-clinician', 'pelmora-doctors'])
type EntryBrandKey = z.infer<typeof entryBrandSchema>

export interface EntryBrand {
  name: string
  logoSrc: string
  surfaceClassName: string
}

const LOGOS = `${import.meta.env.BASE_URL}images/entry-brands`

export const ENTRY_BRANDS: Record<EntryBrandKey, EntryBrand> = {
  'pelmora-clinician': {
    name: 'Pelmora Clinician',
    logoSrc: `${LOGOS}/pelmora-clinician.png`,
    surfaceClassName: 'bg-partner-pelmora-clinician-background',
  },
  'pelmora-doctors': {
    name: 'Pelmora Doctors',
    logoSrc: `${LOGOS}/pelmora-doctors.png`,
    surfaceClassName: 'bg-base-background-muted',
  },
}

export const getEntryBrandSurfaceClass = (brand: EntryBrand | undefined) =>
  brand?.surfaceClassName ?? 'bg-base-background-muted'

// Remembered for the browser tab. Without storage the brand shows on the page that names it.

const STORAGE_KEY = 'entry-brand'

export const readEntryBrand = () => entryBrandSchema.safeParse(tabStorage.read(STORAGE_KEY)).data
export const saveEntryBrand = (key: EntryBrandKey) => tabStorage.write(STORAGE_KEY, key)
