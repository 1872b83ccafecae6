/*
 * Serves a folder of built pages from a local port and measures how long a page takes to show its
 * first enabled input. Each HTML page gets a script that calls back with its elapsed time, and the
 * request handler passes that time, with the sizes sent so far, to the promise of the latest
 * nextStart(). Call nextStart() before opening a page: it empties the sizes and decides who gets
 * the report.
 */
import { readFileSync, statSync } from 'node:fs'
import { createServer } from 'node:http'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { getMimeType } from 'hono/utils/mime'

/** When the first field could be filled, and what was sent until then, in kB by file. */
export type Start = { ms: number; files: Record<string, number> }

const REPORT = '/first-field?ms='
const LONGEST_START_MS = 60_000

/** Serves built pages compressed, as they are served to clinicians. Only that they tell when they can be used is new. */
export async function servePages(folder: string) {
  const compressed = new Map<string, Buffer>()
  let files: Start['files'] = {}
  let report = (_start: Start) => {}

  function read(path: string) {
    const content = readFileSync(path)
    if (!path.endsWith('.html')) return content
    // The function travels as source text, so it can use nothing from this module: the address has
    // to be an argument.
    const script = `<script>(${tellFirstField.toString()})('${REPORT}')</script>`
    return content.toString().replace('<head>', `<head>${script}`)
  }

  const server = createServer(({ url = '/' }, answer) => {
    if (url.startsWith(REPORT)) {
      report({ ms: Number(url.slice(REPORT.length)), files: { ...files } })
      answer.end()
      return
    }
    const { pathname } = new URL(url, 'http://localhost')
    const asked = join(folder, pathname)
    const path = statSync(asked, { throwIfNoEntry: false })?.isFile() ? asked : join(folder, 'index.html')
    const type = getMimeType(path) ?? 'application/octet-stream'
    const isText = /text|javascript|json|svg/.test(type)
    const content = compressed.get(path) ?? (isText ? gzipSync(read(path)) : readFileSync(path))
    compressed.set(path, content)
    answer.setHeader('Content-Type', type)
    if (isText) answer.setHeader('Content-Encoding', 'gzip')
    // Counted under the path that was asked for, even when index.html is sent in its place, and
    // after compression: 250,000 bytes become 250.
    answer.end(content, () => (files[pathname] = content.length / 1_000))
  })
  await new Promise<void>((resolve) => server.listen(0, resolve))
  const listening = server.address()
  if (typeof listening !== 'object' || !listening) throw new Error('The pages are not served')
  return {
    address: `http://localhost:${listening.port}`,
    close: () => new Promise((resolve) => server.close(resolve)),
    nextStart() {
      files = {}
      return new Promise<Start>((resolve, reject) => {
        report = resolve
        setTimeout(() => reject(new Error('The page never showed a field')), LONGEST_START_MS).unref()
      })
    },
  }
}

/** Runs in the page: when the first field has been painted. */
function tellFirstField(address: string) {
  const observer = new MutationObserver(() => {
    if (!document.querySelector('input:enabled')) return
    observer.disconnect()
    // The frame callback runs before painting and the timeout after it, so the time includes the
    // paint.
    requestAnimationFrame(() => setTimeout(() => void fetch(address + performance.now())))
  })
  observer.observe(document, { childList: true, subtree: true })
}
