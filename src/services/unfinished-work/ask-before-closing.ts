import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { workLostBy } from './register'

// The desktop application asks before it quits, and its page could only refuse to close without a word.
globalThis.window?.addEventListener('beforeunload', (event) => {
  if (!IS_DESKTOP_APP && workLostBy('closing').length > 0) event.preventDefault()
})
