import type { DesktopBridge } from '../shared/bridge'
import { EVENTS, MESSAGES, PACKED, REQUESTS } from './channels'
import { createListen, type Hearing } from './listening'

/** The page's end of the bridge to the shell. */
export interface Line extends Hearing {
  invoke(channel: string, ...values: unknown[]): Promise<unknown>
  send(channel: string, ...values: unknown[]): void
}

/** Gives the page one function for each thing that it may ask, tell or hear, and nothing of its channels. */
export function createBridge(line: Line): DesktopBridge {
  const listen = createListen(line)

  const functions: unknown = {
    ...eachOf(
      REQUESTS,
      (channel, pack) =>
        (...values: unknown[]) =>
          line.invoke(channel, ...pack(values)),
    ),
    ...eachOf(
      MESSAGES,
      (channel, pack) =>
        (...values: unknown[]) =>
          line.send(channel, ...pack(values)),
    ),
    ...eachOf(EVENTS, (channel) => (callback: (value: unknown) => void) => listen(channel, callback)),
    onUpdaterEvent: listen,
  }
  // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- the tables name every function of the bridge
  return functions as DesktopBridge
}

type Pack = (values: unknown[]) => unknown[]

const eachOf = <Made>(table: Record<string, string>, make: (channel: string, pack: Pack) => Made) =>
  Object.fromEntries(Object.entries(table).map(([name, channel]) => [name, make(channel, packingOf(name))]))

const packings = new Map(Object.entries(PACKED))

function packingOf(name: string): Pack {
  const pack = packings.get(name)
  return pack ? (values) => [Reflect.apply(pack, undefined, values)] : (values) => values
}
