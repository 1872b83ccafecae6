/**
 * Runs in the page before its own code: takes what the oldest browser lacks that the build serves, Safari 16.4. All that
 * journeys open must do without, libraries included. `checkVisibility` stays: the test runner itself calls it.
 */
export function forgetYoungerFunctions() {
  const younger: [owner: object, names: PropertyKey[]][] = [
    [AbortSignal, ['any']],
    [URL, ['canParse', 'parse']],
    [Element.prototype, ['getHTML', 'setHTMLUnsafe']],
    [Document.prototype, ['caretPositionFromPoint', 'startViewTransition']],
    [Blob.prototype, ['bytes']],
    [Response.prototype, ['bytes']],
    [ReadableStream.prototype, ['values', Symbol.asyncIterator]],
    [Promise, ['try', 'withResolvers']],
    [Object, ['groupBy']],
    [Map, ['groupBy']],
    [Set.prototype, ['difference', 'intersection', 'isSubsetOf', 'symmetricDifference', 'union']],
    [
      Reflect.getPrototypeOf(Reflect.getPrototypeOf([].values()) ?? {}) ?? {},
      ['filter', 'map', 'take', 'toArray'],
    ],
    [Uint8Array, ['fromBase64', 'fromHex']],
    [Uint8Array.prototype, ['toBase64', 'toHex']],
  ]
  for (const [owner, names] of younger) for (const name of names) Reflect.deleteProperty(owner, name)
}
