import type { EventEmitter } from 'node:events'

/**
 * A part of the desktop platform that does less than the real one, but answers in its form: a promise where there is a
 * promise. Listening for events is Node's own.
 */
export type StandsFor<Real> = { [Name in Exclude<keyof Real, keyof EventEmitter>]?: Form<Real[Name]> }

// oxlint-disable-next-line typescript/no-explicit-any -- it may know less of what it is given, too
type Form<Real> = Real extends (...values: any) => infer Answer
  ? // oxlint-disable-next-line typescript/no-explicit-any -- the same
    (...values: any) => Form<Answer>
  : Real extends Promise<infer Value>
    ? Promise<Form<Value>>
    : Real extends (infer Item)[]
      ? Form<Item>[]
      : Real extends object
        ? StandsFor<Real>
        : Real
