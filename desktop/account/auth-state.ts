import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { app } from 'electron'
import { createSignedInState } from './signed-in-state'

export const getTokenFilePath = () => join(app.getPath('userData'), 'auth.token')

export const { getAuthState, setAuthState, subscribeToAuthState } = createSignedInState(() =>
  existsSync(getTokenFilePath()),
)
