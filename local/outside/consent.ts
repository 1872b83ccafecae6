import { html } from 'hono/html'
import type { Consent, Provider } from '../core/practice/consents.ts'
import type { Module } from '../core/server/module.ts'
import type { World } from '../core/world/world.ts'
import { page } from './page.ts'

const GOOGLE = 'https://www.googleapis.com/auth/'

const SCOPES: Record<Consent['connector'], string[]> = {
  google_calendar: [
    `${GOOGLE}calendar.events.readonly`,
    `${GOOGLE}calendar.calendarlist.readonly`,
    `${GOOGLE}contacts.readonly`,
    `${GOOGLE}contacts.other.readonly`,
    `${GOOGLE}directory.readonly`,
    `${GOOGLE}cloud-identity.groups.readonly`,
  ],
  google_drive: [`${GOOGLE}drive.file`],
  gmail: [`${GOOGLE}gmail.readonly`, `${GOOGLE}drive.readonly`],
  dropbox: ['account_info.read', 'files.metadata.read', 'files.content.read', 'sharing.read'],
}

const PERSONAL = 'personal.example'

/** Where Google and Dropbox would ask: choose an account and scopes, then Allow, Deny or Fail. */
export const consent: Module = ({ app, world }) => {
  app.get('/consent/:provider{google|dropbox}', (context) => {
    const request = openRequest(world, context.req.query('request'))
    if (!request) return page('This request is over', 'Start again from Halvend.', 404)
    const provider = context.req.param('provider') === 'google' ? 'Google' : 'Dropbox'
    return page(`${provider}: let Halvend in?`, consentForm(world, request))
  })

  app.post('/consent/:provider{google|dropbox}', async (context) => {
    const request = openRequest(world, context.req.query('request'))
    if (!request) return page('This request is over', 'Start again from Halvend.', 404)
    const form = new URLSearchParams(await context.req.text())
    const answer = form.get('answer') ?? ''
    const email = form.get('account') ?? ''
    const scopes = answer === 'allow' ? form.getAll('scope') : []
    request.outcome = { status: outcomeOf(world, request, answer, email, scopes), email, scopes }
    return context.redirect(wayBack(world, request, answer), 303)
  })
}

function openRequest(world: World, id: string | undefined): Consent | undefined {
  const request = world.collection('consents').get(id)
  return request?.outcome ? undefined : request
}

function consentForm(world: World, { user_id, connector }: Consent) {
  const own = world.collection('users').get(user_id)?.email_address ?? ''
  const accounts = [own, 'front.desk@riverside.example', `someone@${PERSONAL}`]
  const hint = (account: string) => (account.endsWith(PERSONAL) ? '(a personal account)' : '')
  return html`<form method="post">
    <h2>Account</h2>
    ${accounts.map(
      (account, index) =>
        html`<label>
          <input type="radio" name="account" value="${account}" ${index === 0 ? 'checked' : ''} /> ${account}
          ${hint(account)}
        </label>`,
    )}
    <h2>Halvend may read</h2>
    ${SCOPES[connector].map(
      (scope) =>
        html`<label
          ><input type="checkbox" name="scope" value="${scope}" checked /> ${scope.replace(GOOGLE, '')}</label
        >`,
    )}
    <p>
      <button class="main" name="answer" value="allow">Allow</button>
      <button name="answer" value="deny">Deny</button>
      <button name="answer" value="fail">Fail</button>
    </p>
  </form>`
}

function outcomeOf(world: World, request: Consent, answer: string, email: string, scopes: string[]) {
  if (answer === 'fail') return 'provider_no_response'
  if (answer !== 'allow' || scopes.length === 0) return 'permission_not_granted'
  if (request.connector === 'google_calendar') return 'connected'
  if (email.endsWith(PERSONAL)) return 'personal_account'
  const provider: Provider = request.connector === 'dropbox' ? 'dropbox' : 'google'
  // All connectors of one provider share one sign-in there.
  const account = world.collection('connector_accounts').get(`${request.user_id} ${provider}`)
  return account && account.email !== email ? 'different_account' : 'connected'
}

const CALENDAR_STATUS: Record<string, string> = { allow: 'connected', deny: 'denied' }

function wayBack(world: World, { id, connector, client }: Consent, answer: string): string {
  if (connector !== 'google_calendar')
    return `${world.webOrigin}/integrations/connectors/${connector}/complete/?${query({ state: id, client })}`
  const status = CALENDAR_STATUS[answer] ?? 'error'
  const claim: Record<string, string> = status === 'connected' ? { claim: id } : {}
  return `${world.webOrigin}/integrations/google-calendar/complete/?${query({ status, ...claim, client })}`
}

function query(values: Record<string, string>): string {
  return new URLSearchParams(values).toString()
}
