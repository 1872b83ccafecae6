import { createElement, useSyncExternalStore, type FunctionComponent } from 'react'
import { holdAutomaticReload } from '@/services/app-version'

type Screens = typeof import('./signed-in-screens')
type ScreenName = Exclude<
  keyof Screens,
  'prefetchChat' | 'WindowWork' | 'MaintenanceCover' | 'GoogleAgreementsDialog' | 'RecommendedUpdateCard'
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

/** Before its page is drawn: a long chat is on its way for longer than a slow laptop draws. */
export const readChatAhead = (chatId: number) =>
  loadScreens().then(
    ({ prefetchChat }) => prefetchChat(chatId),
    () => {},
  )

type GuestPages = typeof import('./(public)/_guest/further-pages')

let guestPages: GuestPages | undefined

async function loadGuestPages() {
  guestPages = await import('./(public)/_guest/further-pages')
}

let isAhead = false
/** By the router: a session may be found while the second download is still fetched ahead. */
let isAwaited = false
holdAutomaticReload(() => isAhead && !isAwaited)

/** For somebody who is still signing in: a failure must not cost what they have typed. */
export async function loadScreensAhead() {
  isAhead = true
  await Promise.allSettled([loadGuestPages(), loadScreens()])
  isAhead = false
}

/** The component of a route, for which the router waits. */
type AwaitedScreen = FunctionComponent & { preload: () => Promise<void> | undefined }

/** One of the second download. */
export const screen = (name: ScreenName): AwaitedScreen => awaited(() => loaded?.[name], loadScreens)

/** One that few guests open first: the sign-in page doesn't wait for it. */
export const guestPage = (name: keyof GuestPages): AwaitedScreen =>
  awaited(() => guestPages?.[name], loadGuestPages)

function awaited(find: () => FunctionComponent | undefined, load: () => Promise<unknown>): AwaitedScreen {
  function Screen() {
    const Found = find()
    return Found && createElement(Found)
  }
  async function preload() {
    isAwaited = true
    await load()
  }
  return Object.assign(Screen, { preload: () => (find() ? undefined : preload()) })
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
