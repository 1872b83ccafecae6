export type Connection = { send: (event: string | undefined, data: unknown) => void; drop: () => void }

/** Open event streams and sockets, so that a test can send into them and a reset can end them. */
export class Connections {
  #open = new Map<string, Set<Connection>>()

  /** Keeps a connection under a name such as `visits/12`. The answer removes it. */
  add(name: string, connection: Connection): () => void {
    const sameName = this.#open.get(name) ?? new Set()
    this.#open.set(name, sameName.add(connection))
    return () => void sameName.delete(connection)
  }

  /** Sends to all of that name; answers how many there are. */
  push(name: string, event: string | undefined, data: unknown): number {
    const connections = this.#open.get(name) ?? new Set()
    for (const connection of connections) connection.send(event, data)
    return connections.size
  }

  dropAll(): void {
    for (const connections of this.#open.values()) for (const connection of connections) connection.drop()
    this.#open.clear()
  }
}
