import type { Fields } from '../server/refusal.ts'

type Effects = {
  delay_ms?: number
  hold?: boolean
  status?: number
  code?: string
  message?: string
  fields?: Fields
  headers?: Record<string, string>
  body?: unknown
  lose?: boolean
  script?: string
  pace_ms?: number
  cut_after?: number
  close?: { code: number; reason: string }
}

export type Rule = Effects & { on: string; user?: number; skip?: number; times?: number }

type Standing = { rule: Rule; pattern: RegExp; skip: number; left: number }
type Held = { on: string; go: (how: 'released' | 'dropped') => void }

/** Changes what matching calls, sockets and jobs do: `PUT /api/visits/*`, `SOCKET /speech`, `JOB transcription`. */
export class Rules {
  #standing: Standing[] = []
  #held: Held[] = []

  add(rule: Rule): void {
    const { on, skip = 0, times = 1 } = rule
    this.#standing.unshift({ rule, pattern: toPattern(on), skip, left: times === 0 ? Infinity : times })
  }

  /** The effects for this one call; counts it. The newest matching rule wins. */
  take(on: string, user?: number | null): Rule | undefined {
    const found = this.#standing.find(
      ({ rule, pattern }) => pattern.test(on) && (rule.user === undefined || rule.user === user),
    )
    if (!found) return undefined
    if (found.skip > 0) {
      found.skip -= 1
      return undefined
    }
    found.left -= 1
    if (found.left <= 0) this.#standing.splice(this.#standing.indexOf(found), 1)
    return found.rule
  }

  /** Calls back once the rule is released (at once when it holds nothing). A reset drops what is held. */
  whenReleased(rule: Rule | undefined, go: Held['go']): void {
    if (rule?.hold) this.#held.push({ on: rule.on, go })
    else go('released')
  }

  release(on?: string): void {
    const concerns = (other: string) => on === undefined || other === on
    this.#standing = this.#standing.filter(({ rule }) => !concerns(rule.on))
    const released = this.#held.filter((held) => concerns(held.on))
    this.#held = this.#held.filter((held) => !concerns(held.on))
    for (const held of released) held.go('released')
  }

  reset(): void {
    const dropped = this.#held
    this.#standing = []
    this.#held = []
    for (const held of dropped) held.go('dropped')
  }

  all(): Rule[] {
    return this.#standing.map(({ rule }) => rule)
  }
}

/** `*` is one segment of a path, or any method; `**` is the rest. */
export function toPattern(on: string): RegExp {
  const [method = '*', ...path] = on.split(' ')
  const escape = (text: string) => text.replaceAll(/[.+?^${}()|[\]\\]/g, String.raw`\$&`)
  const wild = escape(path.join(' ')).replaceAll(/\*\*|\*/g, (stars) => (stars === '**' ? '.*' : '[^/]+'))
  return new RegExp(`^${method === '*' ? '[A-Z]+' : escape(method)} ${wild}$`)
}
