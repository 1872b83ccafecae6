import { z } from 'zod'
import type { EventFrame } from '@/config/backend/event-frames'
import { readEventStream } from '@/config/backend/event-stream'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { queryClient } from '@/config/queries/query-client'
import { parseJson } from '@/utils/storage/parse-json'
import { chatKeys } from '../chats/queries'
import { parseChatStreamEvent } from '../stream/parse-event'
import { sendHandoff, type HandoffToSend } from '../stream/requests'
import { cancelHandoff, openHandoff, patchHandoff, useHandoffStore, type Handoff } from './handoff-store'

/** Whoever waits longer for the first word writes the message themselves. */
export const HANDOFF_FIRST_TOKEN_TIMEOUT_MS = 5_000

const handoffLinkSchema = z.object({ messageId: z.number() })

/** Has a practice chat summed up for the chat of a patient; the patient's hand-off shows how far that is. */
export async function startHandoff({ chatId, ...data }: HandoffToSend & { chatId: number }): Promise<void> {
  const signal = openHandoff(data.patientId, data.draft ?? '')
  const progress = progressOf(data.patientId, signal)
  const firstToken = setTimeout(progress.failIfSilent, HANDOFF_FIRST_TOKEN_TIMEOUT_MS)
  signal.addEventListener('abort', () => clearTimeout(firstToken))
  try {
    const answer = await sendHandoff({ chatId, data, signal })
    if (answer.ok) await readEventStream(answer, (frame) => takeFrame(frame, chatId, progress))
  } catch {
    // Whatever broke it off, a summary that is not done by now has failed.
  }
  progress.failUnlessDone()
  clearTimeout(firstToken)
}

type Progress = ReturnType<typeof progressOf>

/** An aborted signal belongs to a hand-off that another one has replaced. */
function progressOf(patientId: number, signal: AbortSignal) {
  const handoff = () => (signal.aborted ? undefined : useHandoffStore.getState().handoffs[patientId])
  const patch = (change: Partial<Handoff>) => {
    if (!signal.aborted) patchHandoff(patientId, change)
  }
  const fail = () => {
    patch({ phase: 'failed' })
    if (!signal.aborted) cancelHandoff(patientId)
  }
  return {
    link: (messageId: number) => patch({ messageId }),
    write: (token: string) => patch({ phase: 'writing', text: (handoff()?.text ?? '') + token }),
    finish: () => (handoff()?.text.trim() ? patch({ phase: 'done' }) : fail()),
    failIfSilent: () => handoff()?.phase === 'waiting' && fail(),
    failUnlessDone: () => handoff()?.phase !== 'done' && fail(),
  }
}

function takeFrame(frame: EventFrame, chatId: number, progress: Progress) {
  if (frame.event === 'handoff') takeLink(frame.data, chatId, progress)
  else if (frame.event === 'done') progress.finish()
  else if (frame.event === 'error') progress.failUnlessDone()
  else {
    const event = parseChatStreamEvent(frame)
    if (event?.type === 'token') progress.write(event.data.token)
  }
}

/** The message that was handed over now leads to the patient's chat. */
function takeLink(data: string, chatId: number, progress: Progress) {
  const link = parseJson(data)
  const { success, data: sent } = handoffLinkSchema.safeParse(toCamelCaseKeys(link))
  if (link === undefined) progress.failUnlessDone()
  if (!success) return
  progress.link(sent.messageId)
  void queryClient.invalidateQueries({ queryKey: chatKeys.detail(chatId) })
}
