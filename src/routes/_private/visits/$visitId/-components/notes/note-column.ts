/**
 * Notes are read for longer than anything else here: lines of a good length, and letters a size larger than the
 * page's. The sizes are set by name, so that reading, editing and the note on its way look the same. Signs are shown as
 * they were typed: the font would draw "->" as an arrow.
 */
export const NOTE_COLUMN =
  'max-w-[72ch] [--text-base:1.0625rem] [--text-sm:0.9375rem] [font-variant-ligatures:no-contextual]'
