import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import type { Context } from 'hono'
import type { Environment } from './call.ts'

/**
 * Ends the connection so that the caller sees a network failure. Browsers silently send a request again when a
 * connection that they had kept open closes before the answer; an answer that breaks HTTP fails at once instead.
 */
export function dropConnection(context: Context<Environment>): Response {
  const { socket } = context.env.outgoing
  socket?.end('HTTP/1.1 200 OK\r\nContent-Length: 1\r\nContent-Length: 2\r\n\r\n')
  socket?.destroySoon()
  return new Response(null, RESPONSE_ALREADY_SENT)
}
