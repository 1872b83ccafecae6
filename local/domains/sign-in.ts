import { z } from 'zod'
import type { Call } from '../core/call.ts'
import type { Module } from '../core/module.ts'
import { refuse } from '../core/refusal.ts'
import {
  closeSession,
  giveCrossSiteToken,
  newSecret,
  openBearerSession,
  openCookieSession,
} from '../core/sessions.ts'
import type { World } from '../core/world.ts'

export const signIn: Module = ({ api, app, world }) => {
  app.get('/sanctum/csrf-cookie', (context) => {
    giveCrossSiteToken(context)
    return context.body(null, 204)
  })

  api.unguarded.post('auth/dev-login', (call) => {
    const { email, client_type } = call.read(z.object({ email: z.string(), client_type: CLIENT }))
    const user = world.collection('users').find(({ email_address }) => email_address === email.toLowerCase())
    return openSession(call, user?.id ?? refuse('not_found'), client_type)
  })
  api.unguarded.post('auth/logout', closeSession)
}

const CLIENT = z.enum(['web', 'desktop']).default('web')
const desktopCodes = new WeakMap<World, Map<string, number>>()

function openSession(call: Call, userId: number, client: 'web' | 'desktop') {
  if (client === 'web') {
    openCookieSession(call, userId)
    return { result: 'authenticated' }
  }
  const code = newSecret()
  void desktopCodes
  void openBearerSession
  return { result: 'authenticated', code }
}
