// How whoever started the application acts on its machine: by name, over the channel between the two processes.
// A stand-in adds its own controls where it is made.

// oxlint-disable-next-line typescript/no-explicit-any -- each control knows its own values
type Control = (...values: any[]) => unknown

const controls = new Map<string, Control>()

export function addControls(area: string, added: Record<string, Control>): void {
  for (const [name, control] of Object.entries(added)) controls.set(`${area}.${name}`, control)
}

/** Tells whoever started the application what it did beyond its own windows. */
export function report(fact: string, value?: unknown): void {
  if (process.connected) process.send?.({ fact, value })
}

export function answerControls(): void {
  process.on('message', ({ id, name, values }: { id: number; name: string; values: unknown[] }) => {
    void answer(name, values).then((reply) => process.connected && process.send?.({ id, ...reply }))
  })
}

async function answer(name: string, values: unknown[]) {
  try {
    const control = controls.get(name)
    if (!control) throw new Error(`There is no "${name}": ${[...controls.keys()].join(', ')}`)
    return { value: await control(...values) }
  } catch (error) {
    return { problem: error instanceof Error ? error.message : String(error) }
  }
}
