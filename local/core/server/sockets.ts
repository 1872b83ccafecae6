/*
 * Answers upgrade requests on an HTTP server and hands each accepted socket to the service
 * registered for its path. `attach` settles refusals before the handshake, from the path, the host
 * and the rule. `#open` then wraps the socket and lets the same rule close, delay or hold it
 * before the handler sees it.
 */
import type { Server } from 'node:http'
import { type WebSocket, WebSocketServer } from 'ws'
import { isLocalHost } from './hosts.ts'
import { type Farewell, LocalSocket } from './local-socket.ts'
import type { Rule } from '../world/rules.ts'
import type { World } from '../world/world.ts'

type SocketHandler = (socket: LocalSocket) => void
type SocketService = { handler: SocketHandler; farewell: Farewell }

/** The sockets that the services answer, by path. `attach` lets any server carry them, also one with TLS. */
export class Sockets {
  #services = new Map<string, SocketService>()
  #world: World

  constructor(world: World) {
    this.#world = world
  }

  /**
   * A second call for the same path replaces the first. The default farewell returns undefined,
   * which `LocalSocket` takes as nothing to send.
   */
  on(path: string, handler: SocketHandler, farewell: Farewell = () => undefined): void {
    this.#services.set(path, { handler, farewell })
  }

  attach(server: Server): void {
    const upgrades = new WebSocketServer({ noServer: true })
    server.on('upgrade', (request, stream, head) => {
      const url = new URL(request.url ?? '/', 'http://localhost')
      const service = this.#services.get(url.pathname)
      const rule = this.#world.rules.take(`SOCKET ${url.pathname}`)
      if (!service || !isLocalHost(request.headers.host) || rule?.status !== undefined) {
        const status = rule?.status ?? 404
        // Status 0 ends the stream without a word, as a lost connection would.
        stream.end(status === 0 ? '' : `HTTP/1.1 ${status} Refused\r\nConnection: close\r\n\r\n`)
        return
      }
      upgrades.handleUpgrade(request, stream, head, (socket) => this.#open(socket, url, rule, service))
    })
  }

  #open(raw: WebSocket, url: URL, rule: Rule | undefined, { handler, farewell }: SocketService): void {
    const { connections, log, rules } = this.#world
    const socket = new LocalSocket(raw, url, { rule, log, farewell })
    const forget = connections.add(url.pathname.slice(1), {
      send: (_event, data) => socket.send(data),
      drop: () => raw.terminate(),
    })
    raw.on('close', forget)
    // An `error` event without a listener would be thrown by Node and could end the process.
    raw.on('error', () => raw.terminate())
    // With `cut_after` set, the close waits until `LocalSocket` has sent that many messages.
    if (rule?.close && rule.cut_after === undefined) {
      socket.close(rule.close.code, rule.close.reason)
      return
    }
    const begin = () => rules.whenReleased(rule, (how) => how === 'released' && handler(socket))
    if (rule?.delay_ms) setTimeout(begin, rule.delay_ms)
    else begin()
  }
}
