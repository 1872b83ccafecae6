import { readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { join, resolve, sep } from 'node:path'
import { serveStatic } from '@hono/node-server/serve-static'
import type { Hono } from 'hono'
import { html } from 'hono/html'
import { getMimeType } from 'hono/utils/mime'
import pageHeaders from '../../settings/page-headers.json' with { type: 'json' }
import type { Environment } from '../core/server/call.ts'
import { page } from './page.ts'

/** The address that is built into the pages for local runs. */
const BUILT_IN_HOST = 'localhost:4100'
const TEXTS = /\.(html|js|json)$/

/** Built into the pages, too. Reporting to the collector slows every page, so only `app.localhost` does it. */
const REPORTING_SETTINGS = ['http://local@localhost:4100/collect/1', 'G-LOCAL']

const LOAD_AGAIN = html`<meta http-equiv="refresh" content="1" />
  <p>This takes some seconds. They open here by themselves.</p>`

/**
 * Preview mode: serves the built pages beside the services. Register it last. One build serves every port, because
 * the address of the services in it is replaced by the one that the page was asked for.
 */
export function preview(app: Hono<Environment>, folder: string, building?: Promise<unknown>): void {
  const root = resolve(folder)
  let isBuilding = building !== undefined
  void building?.then(() => (isBuilding = false))

  // In parts: Safari plays nothing that comes whole.
  app.get('/videos/*', (context, next) => serveStatic({ root })(context, next))

  app.get('*', (context) => {
    const host = context.req.header('Host') ?? BUILT_IN_HOST
    const path = join(root, decodeURIComponent(context.req.path))
    if (!isBuilding && path.startsWith(root + sep) && isFile(path)) return serve(path, host)
    const isForPages = context.req.path === '/' || context.req.header('Accept')?.includes('text/html')
    if (!isForPages || context.req.path.startsWith('/api/')) return context.notFound()
    return isBuilding ? page('Building the pages…', LOAD_AGAIN, 503) : serve(join(root, 'index.html'), host)
  })
}

function isFile(path: string): boolean {
  return statSync(path, { throwIfNoEntry: false })?.isFile() ?? false
}

function serve(path: string, host: string): Response {
  const body = TEXTS.test(path) ? readSettled(path, host) : new Uint8Array(readFileSync(path))
  const headers = {
    ...pageHeaders,
    'Content-Type': getMimeType(path) ?? 'application/octet-stream',
    // Files whose name changes with their content are fetched once, as from the real host.
    'Cache-Control': path.includes(`${sep}assets${sep}`) ? 'max-age=31536000, immutable' : 'no-cache',
  }
  return new Response(body, { headers })
}

/** Files as they were served last: megabytes of text, asked for with each page that opens. */
const served = new Map<string, { changedAt: number; text: string }>()

function readSettled(path: string, host: string): string {
  const changedAt = statSync(path).mtimeMs
  const before = served.get(`${host} ${path}`)
  if (before?.changedAt === changedAt) return before.text
  const text = settleIn(readFileSync(path, 'utf8'), host)
  served.set(`${host} ${path}`, { changedAt, text })
  return text
}

/** For pages that nobody serves, because they are opened from the disk. */
export function settleFiles(folder: string, host: string): void {
  for (const name of readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    const path = join(folder, name)
    if (TEXTS.test(path)) writeFileSync(path, settleIn(readFileSync(path, 'utf8'), host))
  }
}

function settleIn(text: string, host: string): string {
  const unwanted = host.startsWith('app.') ? [] : REPORTING_SETTINGS
  const settled = unwanted.reduce((rest, setting) => rest.replaceAll(setting, ''), text)
  return settled.replaceAll(BUILT_IN_HOST, host)
}
