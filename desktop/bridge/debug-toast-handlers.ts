import type { RequestHandlers } from './handlers'

const MAX_TITLE_LENGTH = 120
const MAX_BODY_LENGTH = 500

export interface DebugToastOptions {
  showDebugToast: (title: string, body: string) => void
}

/** Lets a developer see a card at any time. Packaged applications leave it out. */
export const debugToastRequests = ({ showDebugToast }: DebugToastOptions) =>
  ({
    'notifications:show-toast': (_sender, card) => {
      const { title, body } = card
      if (isText(title, MAX_TITLE_LENGTH) && isText(body, MAX_BODY_LENGTH)) showDebugToast(title, body)
    },
  }) satisfies Partial<RequestHandlers>

const isText = (value: unknown, maxLength: number) => typeof value === 'string' && value.length <= maxLength
