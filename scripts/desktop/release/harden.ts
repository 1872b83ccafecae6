import { tool } from './tools.ts'

/** The runtime's switches, by its own numbers. They are fixed in the program, before it is signed. */
const SWITCHES = {
  /** Starts as a plain script runtime. */
  0: false,
  /** Encrypts the stored cookies. */
  1: true,
  /** Takes options from the environment. */
  2: false,
  /** Accepts command-line debugging. */
  3: false,
  /** Checks that the application's archive is whole. */
  4: true,
  /** Loads the application from that archive alone. */
  5: true,
}

export const harden = (program: string) =>
  tool('@electron/fuses').flipFuses(program, { version: '1', ...SWITCHES })
