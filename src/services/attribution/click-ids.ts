import { readCookie } from '@/utils/storage/read-cookie'

/** Advertisers' scripts keep the click that led here in cookies of dotted fields; the click id is what follows. */

export const readGclid = () => readFieldsFrom('_gcl_aw', 2)
export const readFbclid = () => readFieldsFrom('_fbc', 3)

function readFieldsFrom(cookieName: string, firstField: number) {
  return readCookie(cookieName)?.split('.').slice(firstField).join('.') || null
}
