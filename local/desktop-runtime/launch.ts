/*
 * Runs the shell as a child process and splits its message channel in two: facts that the child
 * reports unasked, emitted under their names, and calls that wait for the reply with their own id.
 * Launching waits for the fact 'ready' or for the exit, whichever comes first, so a caller can
 * also receive an application that has already ended.
 */
import { fork, type ChildProcess } from 'node:child_process'
import { EventEmitter, on, once } from 'node:events'
import { join } from 'node:path'
import { writeOptions, type RuntimeOptions } from './options.ts'

export type LaunchOptions = RuntimeOptions & {
  /** The shell's own settings. */
  settings?: Record<string, string>
  arguments?: string[]
}

export type Application = Awaited<ReturnType<typeof launchApplication>>

/** Starts the built shell in a process of its own. */
export async function launchApplication({ settings, arguments: given = [], ...options }: LaunchOptions) {
  const child = fork(join(options.folder, 'node_modules/electron/start.js'), given, {
    execArgv: [],
    env: { ...process.env, ...settings, ...writeOptions(options) },
    stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
  })
  const facts = new EventEmitter()
  const ended = once(child, 'exit').then(([code]) => Number(code))
  child.on('message', (message: { fact?: string; value?: unknown }) => {
    if (message.fact) facts.emit(message.fact, message.value)
  })
  const ready = once(facts, 'ready')
  await Promise.race([ready, ended])
  return {
    call: callsTo(child),
    facts,
    ended,
    isRunning: () => child.exitCode === null,
    kill: () => child.kill('SIGKILL'),
  }
}

function callsTo(child: ChildProcess) {
  let lastId = 0
  return async <T = unknown>(name: string, ...values: unknown[]): Promise<T> => {
    const id = (lastId += 1)
    child.send({ id, name, values })
    // Each call listens for itself from the same turn in which it sends, so replies may come in
    // any order and none is missed. Facts carry no id and are skipped. The child's exit ends the
    // loop, which leads to the error below.
    for await (const [answer] of on(child, 'message', { close: ['exit'] })) {
      if (answer.id !== id) continue
      if (answer.problem) throw new Error(answer.problem)
      return answer.value
    }
    throw new Error(`The application ended before it answered "${name}".`)
  }
}
