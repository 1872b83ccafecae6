import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { app } from 'electron'
import { createBrowserSignIn } from './browser-sign-in'
import { createSignedInState } from './signed-in-state'

const pathOf = (name: string) => () => join(app.getPath('userData'), name)

export const getTokenFilePath = pathOf('auth.token')

export const browserSignIn = createBrowserSignIn(pathOf('sign-in.state'))

export const { getAuthState, setAuthState, subscribeToAuthState } = createSignedInState(() =>
  existsSync(getTokenFilePath()),
)
