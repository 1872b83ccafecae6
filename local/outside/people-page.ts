/*
 * Builds a control page from the state of the world at each request: who can sign in, which mails
 * were sent, what is heard, and buttons that change things. A button carries its operation as JSON
 * in `data-operation`. The script at the end of the page posts that JSON to `/__local` and
 * reloads, so the page then shows the new state.
 */
import { html, raw } from 'hono/html'
import type { Module } from '../core/server/module.ts'
import type { World } from '../core/world/world.ts'
import { page } from './page.ts'

/**
 * Each label stands with the JSON that its button posts. The entries that hold until released give
 * `times: 0`, while those for the next call leave `times` out. A day is 24 × 60 × 60 × 1000 =
 * 86_400_000 ms.
 */
const SWITCHES: [string, object][] = [
  ['Release everything', { release: {} }],
  ['Maintenance', { set: { path: 'settings', value: { maintenance: true } } }],
  ['Maintenance over', { set: { path: 'settings', value: { maintenance: false } } }],
  ['Offline until released', { rule: { on: '* /api/**', status: 0, times: 0 } }],
  ['Every call 3 s late until released', { rule: { on: '* /api/**', delay_ms: 3000, times: 0 } }],
  ['Next save of a visit fails', { rule: { on: 'PUT /api/visits/*', status: 503 } }],
  [
    'Next speech connection is lost',
    { rule: { on: 'SOCKET /speech', cut_after: 20, close: { code: 1011, reason: '' } } },
  ],
  ['Next transcription fails', { rule: { on: 'JOB transcription', script: 'failed' } }],
  ['Sign everyone out', { set: { path: 'sessions', value: null } }],
  ['Tomorrow', { clock: { by_ms: 86_400_000 } }],
]

/** The page at `/__local/`: sign in as anybody, read the mails, flip the switches that are used most. */
export const peoplePage: Module = ({ app, world }) => {
  app.get('/__local', (context) => context.redirect('/__local/'))
  app.get('/__local/', () =>
    page('Halvend on this machine', [
      accounts(world),
      html`<h2>Mails</h2>
        ${mails(world)}`,
      html`<h2>From outside</h2>
        <p><a href="/sorvanta/">Open from Sorvanta</a> · <a href="/quillmere">Open from Quillmere</a></p>`,
      html`<h2>What is heard</h2>
        <p>${heard(world)}</p>`,
      html`<h2>Begin anew</h2>
        <p>${world.seedNames().map((seed) => operation(seed, { reset: { seed } }))}</p>`,
      html`<h2>Switches</h2>
        <p>${SWITCHES.map(([label, value]) => operation(label, value))}</p>
        <p>
          <small>It is ${world.clock.time()} here. <a href="/__local/log">What happened</a></small>
        </p>`,
      raw(SCRIPT),
    ]),
  )
}

/**
 * One row for each user who is not deleted, with what is needed to sign in by hand.
 */
function accounts(world: World) {
  const rows = world
    .collection('users')
    .filter(({ is_deleted }) => !is_deleted)
    .map((user) => {
      const team = world.collection('teams').get(user.team_id)?.name ?? 'works alone'
      // The link leads to the route that makes a code at the click, so it works however long this
      // page has been open.
      const open = `/sorvanta/open?email=${encodeURIComponent(user.email_address)}`
      const code = user.one_time_code ? `, one-time code ${user.one_time_code}` : ''
      return html`<tr>
        <td><a class="button" href="${open}">Sign in</a></td>
        <td>${user.name}<br /><small>${team}</small></td>
        <td>${user.email_address}<br /><small>${user.password}${code}</small></td>
      </tr>`
    })
  return html`<table>
    ${rows}
  </table>`
}

function mails(world: World) {
  const sent = world.log.all().filter((entry) => entry.kind === 'mail')
  if (sent.length === 0) return html`<p>None yet.</p>`
  // The entry logged last comes first. `toReversed` makes a copy, and `pre` keeps the line breaks
  // of the mail.
  return html`<table>
    ${sent.toReversed().map(
      ({ to, subject, text, links }) =>
        html`<tr>
          <td>${to}</td>
          <td>
            <strong>${subject}</strong>
            <pre>${text}</pre>
            ${links.map((link) => html`<a href="${link}">Open</a> `)}
          </td>
        </tr>`,
    )}
  </table>`
}

/**
 * Without a speech reader there is nothing to choose, so no button is shown. Otherwise the button
 * offers the opposite of the current setting.
 */
function heard({ settings, speechReader }: World) {
  const play = (plays_consultations: boolean) => ({
    set: { path: 'settings', value: { plays_consultations } },
  })
  if (!speechReader) return 'A made-up consultation, whatever is said.'
  return settings.plays_consultations
    ? html`A made-up consultation. ${operation('Hear your own words', play(false))}`
    : html`Your own words, in English. ${operation('Play a made-up consultation', play(true))}`
}

function operation(label: string, value: object) {
  // `html` turns the quotes of the JSON into entities, and the browser turns them back when the
  // script reads `dataset`. The space at the end keeps neighbouring buttons apart.
  return html`<button data-operation="${JSON.stringify(value)}">${label}</button> `
}

/**
 * Put in through `raw`, or it would show up as text. One listener serves every button, and clicks
 * on anything without an operation are ignored. The reload waits for the answer, so that it
 * doesn't show the state from before.
 */
const SCRIPT = `<script>
  addEventListener('click', async ({ target }) => {
    const { operation } = target.dataset ?? {}
    if (!operation) return
    await fetch('/__local', { method: 'POST', body: operation, headers: { 'Content-Type': 'application/json' } })
    location.reload()
  })
</script>`
