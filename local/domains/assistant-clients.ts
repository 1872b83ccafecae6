import { without } from '../core/world/collection.ts'
import type { Module } from '../core/server/module.ts'
import { refuse } from '../core/server/refusal.ts'

type StoredMcpConnection = {
  id: string
  user_id: number
  provider: string
  provider_name: string
  connected_at: string
  last_used_at: string | null
  expires_at: string
}

declare module '../core/world/world.ts' {
  interface Collections {
    mcp_connections: StoredMcpConnection
  }
}

/** AI assistants that may read for the user. They connect through `/oauth/authorize`. */
export const assistantClients: Module = ({ api, world }) => {
  const connections = world.collection('mcp_connections')

  api.get('mcp/connections', ({ user }) =>
    connections
      .filter((it) => it.user_id === user.id && it.expires_at > world.clock.time())
      .map((it) => without(it, 'user_id')),
  )

  api.delete('mcp/connections/:id', (call) => {
    const connection = connections.get(call.text('id'))
    if (connection?.user_id !== call.user.id) refuse('not_found')
    connections.remove(connection.id)
  })
}
