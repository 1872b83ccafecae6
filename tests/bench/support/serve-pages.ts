import { readFileSync, statSync } from 'node:fs'
import { createServer } from 'node:http'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { getMimeType } from 'hono/utils/mime'

/** Serves built pages compressed, as they are served to clinicians. */
export async function servePages(folder: string) {
  const compressed = new Map<string, Buffer>()
  const server = createServer((request, answer) => {
    const asked = join(folder, new URL(request.url ?? '/', 'http://localhost').pathname)
    const path = statSync(asked, { throwIfNoEntry: false })?.isFile() ? asked : join(folder, 'index.html')
    const type = getMimeType(path) ?? 'application/octet-stream'
    const isText = /text|javascript|json|svg/.test(type)
    if (isText && !compressed.has(path)) compressed.set(path, gzipSync(readFileSync(path)))
    answer.setHeader('Content-Type', type)
    if (isText) answer.setHeader('Content-Encoding', 'gzip')
    answer.end(compressed.get(path) ?? readFileSync(path))
  })
  await new Promise<void>((resolve) => server.listen(0, resolve))
  const listening = server.address()
  if (typeof listening !== 'object' || !listening) throw new Error('The pages are not served')
  return {
    address: `http://localhost:${listening.port}`,
    close: () => new Promise((resolve) => server.close(resolve)),
  }
}
