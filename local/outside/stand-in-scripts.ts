import { readFileSync } from 'node:fs'
import { z } from 'zod'
import type { Module } from '../core/server/module.ts'
import type { World } from '../core/world/world.ts'
import { makeVoice } from './voice.ts'

const SCRIPTS = ['google-identity.js', 'turnstile.js', 'google-api.js', 'support-chat.js']

/** What the picker shows; those that are picked become files that the assistant may read. */
const DRIVE = [
  ['Marsh lab results.pdf', 'application/pdf'],
  ['Marsh home blood pressure.xlsx', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
  ['Delgado diet diary', 'application/vnd.google-apps.document'],
  ['Clinic holiday plan', 'application/vnd.google-apps.spreadsheet'],
  [
    'Referral letter template.docx',
    'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  ],
  ['Chest X-ray Tran.png', 'image/png'],
  ['Hypertension guideline 2030.pdf', 'application/pdf'],
  ['Diabetes care plan', 'application/vnd.google-apps.document'],
  ['Sleep exercises.pdf', 'application/pdf'],
  ['Staff meeting notes', 'application/vnd.google-apps.document'],
  ['Vaccination list.csv', 'text/csv'],
  ['Welcome leaflet.pdf', 'application/pdf'],
].map(([name = '', mime_type = ''], index) => ({ id: `drive-${index + 1}`, name, mime_type }))

const PICKED = z.object({ access_token: z.string(), ids: z.array(z.string()) })

/** Scripts that the product loads from outside, and a voice for the browser's fake microphone. */
export const standInScripts: Module = ({ app, world }) => {
  let voice: Uint8Array<ArrayBuffer> | undefined

  app.get('/stand-ins/voice.wav', () => {
    voice ??= makeVoice(60)
    return new Response(voice, { headers: { 'Content-Type': 'audio/wav' } })
  })

  app.get('/stand-ins/:file', (context) => {
    const file = context.req.param('file')
    if (!SCRIPTS.includes(file)) return context.notFound()
    const script = readFileSync(new URL(`stand-ins/${file}`, import.meta.url), 'utf8')
    const headers = { 'Content-Type': 'text/javascript; charset=utf-8', 'Cache-Control': 'no-store' }
    return new Response(`${prelude(world)}\n${script}`, { headers })
  })

  app.get('/stand-ins/modules/:module', () => new Response())

  app.post('/stand-ins/picked', async (context) => {
    const { access_token, ids } = PICKED.parse(await context.req.json())
    const user_id = world.collection('picker_tokens').get(access_token)?.user_id
    if (user_id === undefined) return context.json({}, 401)
    for (const file of DRIVE.filter(({ id }) => ids.includes(id)))
      world.collection('drive_files').put({
        ...file,
        id: `${user_id} ${file.id}`,
        file_id: file.id,
        user_id,
        web_url: `${world.origin}/site/support`,
      })
    return context.json({})
  })
}

/** What the scripts need to know of this world. */
function prelude(world: World): string {
  const accounts = world
    .collection('users')
    .filter(({ is_deleted }) => !is_deleted)
    .map(({ email_address: email, name }) => ({ email, name }))
  return `globalThis.localStandIns = ${JSON.stringify({ origin: world.origin, accounts, drive: DRIVE })}`
}
