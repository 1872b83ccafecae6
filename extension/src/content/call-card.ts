import { isCallCardState, type CallCardRequest } from '../shared/messages'
import { createCardInPage } from './card-in-page'

// The card in a call's page that points to the toolbar button. The worker decides when it shows; nothing of the page
// is read.

/** Null when nobody answers: after an update of the extension, the scripts in open pages have lost it. */
async function ask(request: CallCardRequest) {
  try {
    const answer: unknown = await chrome.runtime.sendMessage(request)
    return isCallCardState(answer) ? answer : null
  } catch {
    return null
  }
}

const apply = createCardInPage(() => void ask({ type: 'dismiss-call-card' }))

// The answer to the question below may be older than what the worker sends meanwhile.
let isTold = false

chrome.runtime.onMessage.addListener((message: unknown) => {
  if (!isCallCardState(message)) return
  isTold = true
  apply(message)
})

void ask({ type: 'call-card-state' }).then((state) => {
  if (!isTold) apply(state)
})
