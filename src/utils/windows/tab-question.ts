import { heldTabLocks, holdTabLock } from './tab-lock'

const USUAL_WAIT_MS = 5_000

type Message<Question, Answer> =
  | { type: 'question'; tabs: string[]; question: Question }
  | { type: 'answer'; tab: string; answer: Answer | undefined }

/** Something that a tab asks all others. Each that answers holds a lock while it lives: so a closed one is not waited for. */
export function createTabQuestion<Question, Answer = void>(name: string) {
  const answeredHere = new Set<string>()
  const tell = (channel: BroadcastChannel, message: Message<Question, Answer>) =>
    // oxlint-disable-next-line unicorn/require-post-message-target-origin -- only pages of this origin hear the channel
    channel.postMessage(message)

  return {
    /**
     * Done when every other tab has answered or failed to, after 5 seconds at the latest unless told otherwise. Gives
     * one answer for each of them: undefined for one that failed or is too slow.
     */
    async ask(question: Question, { withinMs = USUAL_WAIT_MS } = {}): Promise<(Answer | undefined)[]> {
      const locks = await heldTabLocks()
      const tabs = locks.filter((lock) => lock.startsWith(`${name}/`) && !answeredHere.has(lock))
      if (tabs.length === 0) return []
      const channel = new BroadcastChannel(name)
      const answers = new Map<string, Answer | undefined>()
      await new Promise<void>((resolve) => {
        setTimeout(resolve, withinMs)
        channel.addEventListener('message', ({ data }: MessageEvent<Message<Question, Answer>>) => {
          if (data.type !== 'answer') return
          answers.set(data.tab, data.answer)
          if (tabs.every((tab) => answers.has(tab))) resolve()
        })
        tell(channel, { type: 'question', tabs, question })
      })
      channel.close()
      return tabs.map((tab) => answers.get(tab))
    },

    /** Answers the other tabs until the returned function is called. */
    answer(reply: (question: Question) => Promise<Answer>): () => void {
      const tab = `${name}/${crypto.randomUUID()}`
      const channel = new BroadcastChannel(name)
      channel.addEventListener('message', ({ data }: MessageEvent<Message<Question, Answer>>) => {
        if (data.type !== 'question' || !data.tabs.includes(tab)) return
        const say = (answer?: Answer) => tell(channel, { type: 'answer', tab, answer })
        void reply(data.question).then(say, () => say())
      })
      const letGo = holdTabLock(tab)
      answeredHere.add(tab)
      return () => {
        answeredHere.delete(tab)
        channel.close()
        letGo()
      }
    },
  }
}
