import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { workLostBy } from './register'

// The desktop application asks before it quits, and its page could only refuse to close without a word.
if (!IS_DESKTOP_APP) {
  globalThis.window?.addEventListener('beforeunload', (event) => {
    if (workLostBy('closing').length > 0) event.preventDefault()
  })
}
