import { afterFirstPaint } from './after-first-paint'

/**
 * A library that the first screen can do without. It loads once that screen stands; what is asked of it before is
 * done then, in order. Without `start`, or when it cannot be loaded, nothing is done and nothing fails.
 */
export function lateLibrary<Library>(load: () => Promise<Library>) {
  type Task = (library: Library) => void
  let library: Library | undefined
  let waiting: Task[] | undefined

  const provide = (loaded: Library) => {
    library = loaded
    for (const task of waiting ?? []) task(loaded)
    waiting = undefined
  }

  return {
    async start() {
      waiting ??= []
      try {
        await afterFirstPaint()
        provide(await load())
      } catch {
        waiting = undefined // offline, or blocked by the browser
      }
    },
    provide,
    use(task: Task) {
      if (library) task(library)
      else waiting?.push(task)
    },
    /** The library, if it is there already. */
    loaded: () => library,
  }
}
