/*
 * Carries WebSocket services on an HTTP server and applies the rules of tests to them. `attach`
 * refuses an upgrade or completes it, `#open` registers the connection with the world, and `#wrap`
 * builds the object that a service works with. Everything that passes goes through `#log`. A
 * service sees its socket only after the rule's delay and hold are over.
 */
import type { Server } from 'node:http'
import { type RawData, type WebSocket, WebSocketServer } from 'ws'
import { isLocalHost } from './hosts.ts'
import type { Rule } from './rules.ts'
import type { World } from './world.ts'

/** An open socket, with the rules of tests already applied to it. */
export type LocalSocket = {
  url: URL
  /** The scenario that a test asked for. */
  script: string | undefined
  /**
   * Goes out as JSON. A message sent when the socket is no longer open is dropped, neither logged
   * nor counted.
   */
  send: (message: object) => void
  close: (code: number, reason?: string) => void
  /** Text as it came, or bytes. */
  onMessage: (listen: (message: string | Buffer) => void) => void
  onClose: (listen: () => void) => void
}

export type SocketHandler = (socket: LocalSocket) => void

/** The sockets that the services answer, by path. `attach` lets any server carry them, also one with TLS. */
export class Sockets {
  #handlers = new Map<string, SocketHandler>()
  #world: World

  constructor(world: World) {
    this.#world = world
  }

  on(path: string, handler: SocketHandler): void {
    this.#handlers.set(path, handler)
  }

  attach(server: Server): void {
    const upgrades = new WebSocketServer({ noServer: true })
    server.on('upgrade', (request, stream, head) => {
      const url = new URL(request.url ?? '/', 'http://localhost')
      const handler = this.#handlers.get(url.pathname)
      const rule = this.#world.rules.take(`SOCKET ${url.pathname}`)
      if (!handler || !isLocalHost(request.headers.host) || rule?.status !== undefined) {
        const status = rule?.status ?? 404
        // The handshake has not happened yet, so the refusal is written by hand as a bare HTTP
        // head; status 0 sends nothing at all.
        stream.end(status === 0 ? '' : `HTTP/1.1 ${status} Refused\r\nConnection: close\r\n\r\n`)
        return
      }
      upgrades.handleUpgrade(request, stream, head, (socket) => this.#open(socket, url, rule, handler))
    })
  }

  #open(raw: WebSocket, url: URL, rule: Rule | undefined, handler: SocketHandler): void {
    // `send` reads `socket`, which is assigned a few lines below, so it must not be called before
    // then. `drop` needs only the raw socket.
    const forget = this.#world.connections.add(url.pathname.slice(1), {
      send: (_event, data) => socket.send(data as object),
      drop: () => raw.terminate(),
    })
    raw.on('close', forget)
    raw.on('error', () => raw.terminate())
    const socket = this.#wrap(raw, url, rule)
    // A rule that closes without `cut_after` ends the socket here, and the handler never runs.
    if (rule?.close && rule.cut_after === undefined) return socket.close(rule.close.code, rule.close.reason)
    const begin = () => this.#world.rules.whenReleased(rule, (how) => how === 'released' && handler(socket))
    // This is a real timer: moving the world's clock does not shorten it. The hold is looked at
    // only once the delay has passed.
    if (rule?.delay_ms) setTimeout(begin, rule.delay_ms)
    else begin()
  }

  #wrap(raw: WebSocket, url: URL, rule: Rule | undefined): LocalSocket {
    const on = `SOCKET ${url.pathname}`
    // With `cut_after` 2 the count goes 2, 1, 0, and the second message is the last one sent.
    // Infinity stays Infinity, so without a limit it never reaches 0.
    let messagesLeft = rule?.cut_after ?? Infinity
    const close = (code: number, reason = '') => {
      this.#log(on, 'out', { close: code, reason })
      // 1006 stands for a lost connection and cannot be sent.
      if (code === 1006) raw.terminate()
      else raw.close(code, reason)
    }
    // Registered before the service can add its own listener, so a message stands in the log ahead
    // of the answer to it.
    raw.on('message', (data: RawData, isBinary: boolean) =>
      this.#log(on, 'in', isBinary ? data : String(data)),
    )
    return {
      url,
      script: rule?.script,
      send: (message) => {
        if (raw.readyState !== raw.OPEN) return
        raw.send(JSON.stringify(message))
        this.#log(on, 'out', message)
        messagesLeft -= 1
        if (messagesLeft === 0) close(rule?.close?.code ?? 1006, rule?.close?.reason)
      },
      close,
      // `ws` delivers text as bytes too; only `isBinary` tells the two apart.
      onMessage: (listen) =>
        void raw.on('message', (data: Buffer, isBinary: boolean) => listen(isBinary ? data : String(data))),
      onClose: (listen) => void raw.on('close', listen),
    }
  }

  /** Audio comes twenty times a second: frames in a row share one entry. */
  #log(on: string, direction: 'in' | 'out', data: unknown): void {
    const { log } = this.#world
    if (!Buffer.isBuffer(data)) {
      log.add({ kind: 'socket', on, direction, data: typeof data === 'string' ? parsed(data) : data })
      return
    }
    const last = log.last()
    // Only the newest entry of the whole log can be extended, so anything logged in between begins
    // a new one. Two frames of 640 bytes in a row become `{ frames: 2, bytes: 1280 }`, changed in
    // place.
    const sum =
      last?.kind === 'socket' && last.on === on ? (last.data as { frames?: number; bytes: number }) : null
    if (sum?.frames) {
      sum.frames += 1
      sum.bytes += data.length
    } else log.add({ kind: 'socket', on, direction, data: { frames: 1, bytes: data.length } })
  }
}

/**
 * Text that is not JSON is logged as it came.
 */
function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
