// oxlint-disable-next-line no-underscore-dangle -- marks what the build fills in
declare const __HALVEND_APP_URL__: string | undefined

/** Origin of the web application that this build serves. */
export const HALVEND_APP_URL =
  typeof __HALVEND_APP_URL__ === 'undefined' ? 'http://localhost:5173' : __HALVEND_APP_URL__
