import type { Context } from 'hono'
import { html } from 'hono/html'
import type { Environment } from '../core/server/call.ts'
import { isLocalHost } from '../core/server/hosts.ts'
import type { Module } from '../core/server/module.ts'
import { newSecret } from '../core/people/sessions.ts'
import { page } from './page.ts'

const FRESH_MS = 300_000
const MONTH_MS = 30 * 86_400_000
const NAMES: Record<string, string> = { claude: 'Claude', chatgpt: 'ChatGPT' }

/** The page that lets an assistant client in, and the address that people copy into it. */
export const assistantSignIn: Module = ({ app, world }) => {
  app.get('/mcp', (context) => context.text('Copy this address into your AI assistant.'))

  app.get('/oauth/authorize', (context) => {
    const session = context.get('session')
    const asksForFresh = context.req.query('prompt') === 'login'
    const isOld = session ? world.clock.now() - Date.parse(session.opened_at) > FRESH_MS : false
    if (!session || (asksForFresh && isOld)) {
      const query = new URLSearchParams({ return_to: `${world.origin}${pathWithQuery(context)}` })
      if (session) query.set('reauth', '1')
      return context.redirect(`${world.webOrigin}/connect/continue/?${query.toString()}`)
    }
    const user = world.collection('users').get(session.user_id)
    return page(`Let ${clientName(context)} read your records?`, [
      html`<p>
        You are signed in as ${user?.email_address}. It reads your patients, sessions and notes for 30 days.
      </p>`,
      html`<form method="post"><button class="main">Allow</button></form>`,
    ])
  })

  app.post('/oauth/authorize', (context) => {
    const session = context.get('session')
    if (!session) return page('Nobody is signed in', '', 401)
    world.collection('mcp_connections').put({
      id: newSecret(),
      user_id: session.user_id,
      provider: context.req.query('client_id') ?? 'claude',
      provider_name: clientName(context),
      connected_at: world.clock.time(),
      last_used_at: null,
      expires_at: world.clock.time(MONTH_MS),
    })
    const back = returnAddress(context)
    return back ? context.redirect(back) : page('Connected', 'You can close this window.')
  })
}

function clientName(context: Context): string {
  const client = context.req.query('client_id') ?? 'claude'
  return NAMES[client] ?? client
}

/** Where the client waits for its code, when it runs on this machine. */
function returnAddress(context: Context<Environment>): string | undefined {
  const { redirect_uri, state } = context.req.query()
  if (!redirect_uri || !URL.canParse(redirect_uri)) return undefined
  const target = new URL(redirect_uri)
  if (!isLocalHost(target.host) || !target.protocol.startsWith('http')) return undefined
  target.searchParams.set('code', newSecret())
  if (state) target.searchParams.set('state', state)
  return target.href
}

function pathWithQuery(context: Context): string {
  const { pathname, search } = new URL(context.req.url)
  return pathname + search
}
