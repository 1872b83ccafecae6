import { createElement, useSyncExternalStore } from 'react'
import { holdAutomaticReload } from '@/services/app-version'

type Screens = typeof import('./signed-in-screens')
type ScreenName = Exclude<
  keyof Screens,
  'WindowWork' | 'MaintenanceCover' | 'GoogleAgreementsDialog' | 'RecommendedUpdateCard'
>

let loading: Promise<Screens> | undefined
let loaded: Screens | undefined
const waiting = new Set<() => void>()

/** Fetches the second download: once, and again after a failure. */
export function loadScreens(): Promise<Screens> {
  loading ??= import('./signed-in-screens').then(
    (screens) => {
      loaded = screens
      for (const tell of waiting) tell()
      return screens
    },
    (error: unknown) => {
      loading = undefined
      throw error
    },
  )
  return loading
}

let isAhead = false
/** By the router: a session may be found while the second download is still fetched ahead. */
let isAwaited = false
holdAutomaticReload(() => isAhead && !isAwaited)

/** For somebody who is still signing in: a failure must not cost what they have typed. */
export async function loadScreensAhead() {
  isAhead = true
  await loadScreens().catch(() => {})
  isAhead = false
}

/** The component of a route whose screen comes with the second download. The router waits for it. */
export function screen(name: ScreenName) {
  const Screen = () => loaded && createElement(loaded[name])
  async function preload() {
    isAwaited = true
    await loadScreens()
  }
  return Object.assign(Screen, { preload: () => (loaded ? undefined : preload()) })
}

/** The second download as soon as it is there. */
export const useLoadedScreens = () =>
  useSyncExternalStore(
    (onLoaded) => {
      waiting.add(onLoaded)
      return () => waiting.delete(onLoaded)
    },
    () => loaded,
  )
