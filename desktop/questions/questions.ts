import type { BaseWindow, Dialog, MessageBoxOptions } from 'electron'

/** What the shell has to ask or tell a person about. */
export type Topic = 'sign-in' | 'quit' | 'update' | 'failed update' | 'dictation'

/** Gives the number of the chosen button. */
export type Ask = (topic: Topic, question: MessageBoxOptions) => Promise<number>

type Window = BaseWindow | null

interface QuestionsOptions {
  dialog: Pick<Dialog, 'showMessageBox'>
  getMainWindow: () => Window
  /** Brings it in front of whatever else is open. */
  raiseMainWindow: () => void
}

/**
 * The shell's questions stand on the main window, which is shown for them: a box of its own would hold up this whole
 * process on a Mac, and with it the sound of a call. One comes after the other, and one that is asked again meanwhile
 * only comes to the front. Everything else goes on, so whoever asks looks again what holds after the answer.
 */
export function createQuestions({ dialog, getMainWindow, raiseMainWindow }: QuestionsOptions) {
  const open = new Set<Topic>()
  let last: Promise<unknown> = Promise.resolve()

  async function show(question: MessageBoxOptions): Promise<number> {
    raiseMainWindow()
    const window = getMainWindow()
    // Then there is no session that a box of its own could hold up.
    if (!window) return (await dialog.showMessageBox(question)).response
    let cancel = () => {}
    const isClosed = new Promise<number>((resolve) => {
      cancel = () => resolve(cancelOf(question))
    })
    window.once('closed', cancel)
    const answer = dialog.showMessageBox(window, question).then(({ response }) => response)
    return Promise.race([answer, isClosed]).finally(() => window.off('closed', cancel))
  }

  const ask: Ask = async (topic, question) => {
    // The one that stands open may have been forgotten behind another program.
    if (open.size > 0) raiseMainWindow()
    if (open.has(topic)) return cancelOf(question)
    open.add(topic)
    const answer = last.then(() => show(question)).finally(() => open.delete(topic))
    last = answer.catch(() => {})
    return answer
  }

  return { ask, isAsking: () => open.size > 0 }
}

const cancelOf = ({ cancelId = 0 }: MessageBoxOptions) => cancelId
