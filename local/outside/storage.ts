/*
 * Registers three routes on the app, backed by the collections of `world`. Audio pieces go to
 * `receiveAudio`, which updates the upload record and gives the status to answer with. A PUT to a
 * slot fills `content` of its record, and the download route answers 404 until that has happened.
 */
import type { Context } from 'hono'
import type { Module } from '../core/server/module.ts'
import { receiveAudio } from './audio-uploads.ts'
import { FileContent } from './stored-files.ts'

/** Object storage: recorded audio in resumable pieces, whole files in one PUT, signed downloads. */
export const storage: Module = ({ app, world }) => {
  app.put('/storage/audio/:id', async (context) => {
    const upload = world.collection('audio_uploads').get(context.req.param('id'))
    if (!upload) return context.body(null, 404)
    // An upload whose `expires_at` is null does not expire; any other is gone from that very
    // millisecond on.
    const isExpired = upload.expires_at !== null && Date.parse(upload.expires_at) <= world.clock.now()
    if (upload.state === 'discarded' || isExpired) return context.body(null, 410)
    const body = new Uint8Array(await context.req.arrayBuffer())
    const status = receiveAudio(upload, context.req.header('Content-Range'), body)
    // 308 leaves the upload open. Its Range names the last byte held, so 262,144 held bytes give
    // `bytes=0-262143`; with none held there is no last byte to name, and the header is left out.
    if (status !== 308) return context.json({}, status)
    // Never with a Location header: browsers would follow it.
    return context.body(null, status, upload.held > 0 ? { Range: `bytes=0-${upload.held - 1}` } : {})
  })

  app.put('/storage/slots/:id', async (context) => {
    const upload = world.collection('uploads').get(context.req.param('id'))
    if (!upload) return context.body(null, 404)
    if (Date.parse(upload.expires_at) <= world.clock.now()) return context.body(null, 403)
    const bytes = new Uint8Array(await context.req.arrayBuffer())
    // Checked before `content` is set, so a refused PUT leaves the record as it was.
    if (bytes.length !== upload.size || !hasHeaders(context, upload.headers)) return context.body(null, 400)
    upload.content = new FileContent(() => bytes)
    return context.body(null, 200)
  })

  app.get('/storage/files/:id', (context) => {
    const upload = world.collection('uploads').get(context.req.param('id'))
    if (!upload?.content) return context.body(null, 404)
    // Negated so that a missing or unreadable `expires` is refused too: it becomes NaN, and
    // comparing with NaN gives false.
    if (!(Number(context.req.query('expires')) > world.clock.now())) return context.body(null, 403)
    return context.body(upload.content.bytes.slice(), 200, {
      'Content-Type': upload.mime_type,
      'Content-Disposition': `attachment; filename*=UTF-8''${encodeURIComponent(upload.name)}`,
    })
  })
}

function hasHeaders(context: Context, wanted: Record<string, string>): boolean {
  return Object.entries(wanted).every(([name, value]) => context.req.header(name) === value)
}
