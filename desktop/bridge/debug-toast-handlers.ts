import type { RequestHandlers } from './handlers'

const DEBUG_TOAST_TITLE_MAX_LENGTH = 120
const DEBUG_TOAST_BODY_MAX_LENGTH = 500

export interface DebugToastOptions {
  showDebugToast: (title: string, body: string) => void
}

/** Lets a developer see a card at any time. Packaged applications leave it out. */
export const debugToastRequests = ({ showDebugToast }: DebugToastOptions) =>
  ({
    // Written by hand in the developer tools, so it may be anything.
    'notifications:show-toast': (_sender, card: { title?: unknown; body?: unknown } | null | undefined) => {
      const { title, body } = card ?? {}
      if (isText(title, DEBUG_TOAST_TITLE_MAX_LENGTH) && isText(body, DEBUG_TOAST_BODY_MAX_LENGTH))
        showDebugToast(title, body)
    },
  }) satisfies Partial<RequestHandlers>

const isText = (value: unknown, maxLength: number): value is string =>
  typeof value === 'string' && value.length <= maxLength
