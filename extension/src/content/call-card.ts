import { isCallCardState, isCallOutputRequest, type CallTabMessage } from '../shared/messages'
import { followCallOutput } from './call-output'
import { createCardInPage } from './card-in-page'

// The card in a call's page that points to the toolbar button. The worker decides when it shows. Of the page nothing is
// read but where its sound is played.

/** Null when nobody answers: after an update of the extension, the scripts in open pages have lost it. */
async function ask(request: CallTabMessage) {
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

chrome.runtime.onMessage.addListener((message: unknown, _sender, answer: (output: string | null) => void) => {
  if (isCallOutputRequest(message)) {
    const tell = (output: string | null) => void ask({ type: 'call-output-changed', output })
    void followCallOutput(tell).then(answer, () => answer(null))
    return true
  }
  if (isCallCardState(message)) {
    isTold = true
    apply(message)
  }
  return false
})

void ask({ type: 'call-card-state' }).then((state) => {
  if (!isTold) apply(state)
})
