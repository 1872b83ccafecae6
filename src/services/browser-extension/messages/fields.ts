import * as z from 'zod/mini'
import { _default as withDefault } from 'zod/mini'
import { CALL_PLATFORM } from '../constants'

// The extension's worker starts many times an hour and reads these schemas each time. That is why they use the
// small form of the library, and import nothing of the page.

export { withDefault }

export const nonEmptyText = z.string().check(z.minLength(1))

/** Which service the call runs on; null when it is not known. */
export const platformField = withDefault(z.nullable(z.enum(CALL_PLATFORM)), null)

/** The name of the device on which the call is heard; null for the one that the computer plays all else on. */
export const callOutputField = withDefault(z.nullable(z.string()), null)

/** Whether the icon stays on the toolbar, and the keys that open the extension; null where the browser can't tell. */
export const extensionStateFields = {
  pinned: withDefault(z.nullable(z.boolean()), null),
  shortcut: withDefault(z.nullable(z.string()), null),
}

/** A list of names of which one side may know more than the other: names from later versions are left out. */
export const knownNames = <const Name extends string>(names: Record<string, Name>) => {
  const isKnown = (name: string): name is Name => Object.values<string>(names).includes(name)
  return z.pipe(
    z.array(z.string()),
    z.transform((list) => list.filter(isKnown)),
  )
}
