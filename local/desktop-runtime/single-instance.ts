import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, watch, writeFileSync } from 'node:fs'
import { join } from 'node:path'

/**
 * Holds the folder for this process. Where another one has it, that one learns of this launch instead.
 * @returns what gives the folder back, or nothing when it is taken
 */
export function holdInstanceLock(
  folder: string,
  onLaunch: (argv: string[]) => void,
): (() => void) | undefined {
  const lock = join(folder, 'instance')
  const launches = join(folder, 'launches')
  if (isHeldByAnother(lock)) {
    writeFileSync(join(launches, `${process.pid}`), JSON.stringify(process.argv))
    return undefined
  }
  rmSync(launches, { recursive: true, force: true })
  mkdirSync(launches, { recursive: true })
  writeFileSync(lock, `${process.pid}`)
  const watcher = watch(launches, () => readLaunches(launches).forEach(onLaunch))
  return () => {
    watcher.close()
    rmSync(lock, { force: true })
  }
}

function isHeldByAnother(lock: string): boolean {
  if (!existsSync(lock)) return false
  try {
    process.kill(Number(readFileSync(lock, 'utf8')), 0)
    return true
  } catch {
    return false // it ended without giving the folder back
  }
}

function readLaunches(folder: string): string[][] {
  if (!existsSync(folder)) return [] // a test has put its machine away
  return readdirSync(folder).flatMap((name) => {
    const file = join(folder, name)
    const text = readFileSync(file, 'utf8')
    if (!text) return [] // still being written: the next notice comes at once
    rmSync(file)
    const argv: string[] = JSON.parse(text)
    return [argv]
  })
}
