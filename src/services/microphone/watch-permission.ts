import { queryMicPermission, readMicPermissionState, tryOpenMicrophone } from './probe-microphone'

/**
 * Calls back when the microphone becomes allowed; gives the function that ends the watch. The computer's own refusal
 * leaves the browser's permission unchanged: `probesOnReturn` also tries the microphone whenever the page is looked
 * at again.
 */
export function watchMicPermission(onGrant: () => void, probesOnReturn: boolean) {
  const watch = new AbortController()
  const { signal } = watch
  let known: PermissionState | null = null
  let isChecking = false

  function learn(state: PermissionState) {
    const isNewGrant = state === 'granted' && known !== null && known !== 'granted'
    known = state
    if (isNewGrant && !signal.aborted) onGrant()
  }

  async function watchStatus() {
    const status = await queryMicPermission()
    if (!status || signal.aborted) return
    known = status.state
    status.addEventListener('change', () => learn(status.state), { signal })
  }

  async function check() {
    const state = await readMicPermissionState()
    if (!state || signal.aborted) return
    const isAllowedByBrowser = state === 'granted' && known === 'granted'
    learn(state)
    if (!probesOnReturn || !isAllowedByBrowser) return
    const { isOpen } = await tryOpenMicrophone()
    if (isOpen && !signal.aborted) onGrant()
  }

  // Focus and visibility mostly return together.
  async function checkOnReturn() {
    if (isChecking || document.visibilityState === 'hidden') return
    isChecking = true
    await check()
    isChecking = false
  }

  void watchStatus()
  window.addEventListener('focus', checkOnReturn, { signal })
  document.addEventListener('visibilitychange', checkOnReturn, { signal })
  return () => watch.abort()
}
