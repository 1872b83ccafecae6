import { HALVEND_APP_URL } from '../../shared/config'

/** Opens the application with something to do, which the page drops from its address once it is done. */
export const appLink = (query: Record<string, string>) =>
  `${HALVEND_APP_URL}/?${new URLSearchParams(query).toString()}`
