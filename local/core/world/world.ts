import type { Account } from '../people/accounts.ts'
import type { StoredCalendarConnection, StoredCalendarEvent, StoredDismissal } from '../practice/calendar.ts'
import { Clock } from './clock.ts'
import { Collection, type Id } from './collection.ts'
import { Connections } from '../practice/connections.ts'
import type { Consent } from '../practice/consents.ts'
import { Jobs } from './jobs.ts'
import { Limits } from './limits.ts'
import { Log } from '../server/log.ts'
import type { OneTimeCode } from '../people/one-time-codes.ts'
import type { Session, StoredTeam, StoredTeamMember, StoredUser } from '../people/people.ts'
import type { SpeechReader } from '../../outside/own-words/speech-reader.ts'
import type { StoredReminder } from '../practice/reminders.ts'
import { Rules } from './rules.ts'
import { defaultSettings, type Settings } from './settings.ts'

/**
 * The kinds of records, by name. Each domain adds its own:
 * `declare module './world.ts' { interface Collections { visits: StoredVisit } }`
 */
export interface Collections {
  users: StoredUser
  teams: StoredTeam
  team_members: StoredTeamMember
  sessions: Session
  accounts: Account
  one_time_codes: OneTimeCode
  calendar_connections: StoredCalendarConnection
  calendar_events: StoredCalendarEvent
  calendar_dismissals: StoredDismissal
  consents: Consent
  reminders: StoredReminder
}

export type Seed = (world: World) => void

/** Everything the services know. It lives in memory and is built anew by every reset. */
export class World {
  readonly clock = new Clock()
  readonly log = new Log(this.clock)
  readonly rules = new Rules()
  readonly limits = new Limits(this.clock)
  readonly connections = new Connections()
  readonly jobs = new Jobs(this.clock, this.rules, () => this.settings)
  settings: Settings = defaultSettings()
  /** Where these services answer. */
  origin = 'http://localhost:4100'
  /** Where links in mails, consent pages and hand-offs lead. */
  webOrigin = 'http://localhost:5173'
  /** Reads what people say. Without one, all that is heard is made up. */
  speechReader: SpeechReader | undefined
  /** Aborted by the next reset: work that began before it must not touch the new world. */
  lifetime = new AbortController()

  readonly #seeds: Record<string, Seed>
  readonly #collections = new Map<string, Collection<{ id: Id }>>()
  readonly #lastIds = new Map<string, number>()
  #firstSeed = ''
  readonly #pushes = new Map<string, (data: unknown) => unknown>()

  constructor(seeds: Record<string, Seed>) {
    this.#seeds = seeds
  }

  /** Always the same object, also after a reset, so a domain may keep it. */
  collection<Name extends keyof Collections>(name: Name): Collection<Collections[Name]> {
    let found = this.#collections.get(name)
    if (!found) {
      found = new Collection(() => this.newId(name))
      this.#collections.set(name, found)
    }
    // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- each name has one type, see Collections
    return found as unknown as Collection<Collections[Name]>
  }

  /** New records count up from the next multiple of 10,000 above the seeded ones; also for parts of records. */
  newId(kind: string): number {
    const last = this.#lastIds.get(kind) ?? this.#firstNewId(kind)
    this.#lastIds.set(kind, last + 1)
    return last + 1
  }

  /** The collection of that name when there is one, for the control interface. */
  named(name: string): Collection<{ id: Id }> | undefined {
    return this.#collections.get(name)
  }

  /** What a push to `name` answers when no open connection stands behind that name. */
  onPush(name: string, answer: (data: unknown) => unknown): void {
    this.#pushes.set(name, answer)
  }

  push(name: string, event: string | undefined, data: unknown): unknown {
    return this.#pushes.get(name)?.(data) ?? this.connections.push(name, event, data)
  }

  seedNames(): string[] {
    return Object.keys(this.#seeds)
  }

  /** Builds a named seed anew; without a name the one that the services were started with. */
  reset(name?: string, at?: number): void {
    const seed = name ?? this.#firstSeed
    this.#firstSeed ||= seed
    const build = this.#seeds[seed]
    if (!build) throw new Error(`No seed is called "${seed}".`)
    this.lifetime.abort()
    this.lifetime = new AbortController()
    this.connections.dropAll()
    this.rules.reset()
    this.clock.reset(at)
    this.limits.reset()
    this.log.clear()
    this.settings = defaultSettings()
    for (const collection of this.#collections.values()) collection.clear()
    this.#lastIds.clear()
    build(this)
    // Ids given out while seeding stay below those of new records.
    this.#lastIds.clear()
  }

  #firstNewId(kind: string): number {
    const highest = this.#collections.get(kind)?.highestId() ?? 0
    return Math.ceil((highest + 1) / 10_000) * 10_000
  }
}
