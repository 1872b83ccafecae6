/*
 * Wraps a chat mutation so that the cached chats change before the backend answers. onMutate
 * cancels the chat's queries, shows the change and hands on its undo functions. Success then runs
 * `confirm`, failure runs `takeBack` and a toast, and `askAgain` follows either way.
 */
import { mutationOptions, useMutation } from '@tanstack/react-query'
import { toast } from 'sonner'
import type { MutationExtras } from '@/config/queries/domain-hooks'
import { ownChange } from '@/config/queries/own-change'
import { t, type TextKey } from '@/i18n'
import { cancelChatQueries } from './cached-chats'

interface ShownChange<Answer> {
  takeBack: () => void
  confirm?: (answer: Answer) => void
}

interface Change<Answer, Input> {
  send: (input: Input) => Promise<Answer>
  chatIdOf: (input: Input) => number
  /** Changes the cached chats. */
  show: (input: Input) => ShownChange<Answer>
  failedText: TextKey
}

/** A change of a chat that shows at once, and is taken back when the backend refuses it. */
export const useShownChange = <Answer, Input>(
  change: Change<Answer, Input>,
  extras?: MutationExtras<Answer, Input>,
) => useMutation(shownChange(change, extras))

export function shownChange<Answer, Input>(
  { send, chatIdOf, show, failedText }: Change<Answer, Input>,
  extras: MutationExtras<Answer, Input> = {},
) {
  // The extras come first so that the handlers below replace theirs; each handler then calls its
  // counterpart in the extras itself.
  return mutationOptions({
    ...extras,
    mutationFn: (input: Input) => ownChange(() => send(input)),
    onMutate: async (input, context) => {
      // This has to be done before `show`: a reading still under way could otherwise overwrite the
      // shown change with older data.
      const askAgain = await cancelChatQueries(chatIdOf(input))
      const change = show(input)
      await extras.onMutate?.(input, context)
      return { ...change, askAgain }
    },
    onSuccess: (answer, input, change, context) => {
      change.confirm?.(answer)
      // The caller's handlers get undefined as the mutate result, since what their own onMutate
      // returned is not kept.
      return extras.onSuccess?.(answer, input, undefined, context)
    },
    onError: (error, input, change, context) => {
      change?.takeBack()
      toast.error(t(failedText))
      return extras.onError?.(error, input, undefined, context)
    },
    onSettled: (answer, error, input, change, context) => {
      change?.askAgain()
      return extras.onSettled?.(answer, error, input, undefined, context)
    },
  })
}
