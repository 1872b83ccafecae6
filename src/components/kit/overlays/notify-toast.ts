import { toast } from 'sonner'

/** Says in one line how something ended; the line goes away by itself. */
export function notifyToast(outcome: 'success' | 'error', text: string) {
  toast[outcome](text)
}
