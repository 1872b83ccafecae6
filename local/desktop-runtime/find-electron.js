// Plain JavaScript, because Node loads it by itself.
// Where the shell imports "electron", it gets the stand-in beside this file.

/** @type {import('node:module').ResolveHook} */
export function resolve(specifier, context, next) {
  return next(specifier === 'electron' ? new URL('electron.ts', import.meta.url).href : specifier, context)
}
