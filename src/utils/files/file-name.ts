/** They turn the text after them around, and make "exe.pdf" of "fdp.exe". */
const TURNING_SIGNS = /[\u202A-\u202E\u2066-\u2069]/g

export const withoutTurningSigns = (name: string) => name.replaceAll(TURNING_SIGNS, '')

/** The same file under a name that reads as it is. */
export function withPlainName(file: File): File {
  const name = withoutTurningSigns(file.name)
  return name === file.name
    ? file
    : new File([file], name, { type: file.type, lastModified: file.lastModified })
}
