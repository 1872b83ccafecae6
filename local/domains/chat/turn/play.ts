import { setTimeout as sleep } from 'node:timers/promises'
import type { Call } from '../../../core/server/call.ts'
import type { Frames } from '../../../core/server/event-stream.ts'
import type { World } from '../../../core/world/world.ts'
import type { Answer } from '../answers/answer.ts'
import { newMessage, type StoredMessage } from '../message.ts'
import type { StoredChat } from '../stored.ts'
import type { Frame } from './frame.ts'
import { framesOf } from './frames.ts'
import { Recorder } from './recorder.ts'
import { endTurn } from './running.ts'
import { titleOf } from './title.ts'
import type { Wishes } from './words.ts'

const SLOW_START_MS = 12_000
const STORED_AFTER_CUT_MS = 3_000
const NAMED_LATE_MS = 10_000
const MOST_TOKENS_BEFORE_BREAK = 30
const USAGE = { input_tokens: 2_400, cached_input_tokens: 1_800, output_tokens: 420, cost_usd: 0.012 }
const EVENTS = ['context', 'plan', 'step', 'memory', 'ui', 'files', 'sources', 'suggested_actions', 'title']

export type Turn = {
  call: Call
  chat: StoredChat
  question: string
  wishes: Wishes
  /** Aborted when the clinician stops the answer. */
  stop: AbortSignal
}

/** Sends an answer piece by piece and stores it. Whoever leaves finds it in the chat later. */
export async function play(turn: Turn, line: Frames, compose: () => Promise<Answer>): Promise<void> {
  const { call, chat, wishes, stop } = turn
  const { world } = call
  const recorder = new Recorder(world)
  if (wishes.isSlow) await waitByClock(world, SLOW_START_MS, stop)
  if (wishes.isInvalid) await sendInvalid(line)

  const answer = await compose()
  const frames = [...framesOf(world, answer, chat.id)]
  const middle = middleOfText(frames)
  const pace = call.rule?.pace_ms ?? world.settings.pace_ms
  for (const [index, frame] of frames.entries()) {
    if (frame.pause) await sleep(frame.pause * pace, undefined, { signal: stop }).catch(() => {})
    if (stop.aborted) return await breakOff(turn, line, recorder, 'turn_stopped')
    if (index === middle && wishes.breaksWith) return await breakOff(turn, line, recorder, wishes.breaksWith)
    if (index === middle && wishes.isCut) {
      line.cut()
      for (const missed of frames.slice(index)) recorder.take(missed)
      world.clock.after(STORED_AFTER_CUT_MS, () => store(turn, recorder, { finish_reason: answer.finish }))
      return undefined
    }
    recorder.take(frame)
    await sendFrame(line, frame.event, frame.data)
  }
  const title = nameChat(turn)
  if (title) await line.send('title', { title, seq: frames.length })
  const figures = recorder.figures
  store(turn, recorder, { finish_reason: answer.finish })
  const usage = { ...USAGE, web_search_count: answer.web.length > 0 ? 1 : 0 }
  return await line.send('done', { usage, finish_reason: answer.finish, ...figures })
}

async function breakOff(turn: Turn, line: Frames, recorder: Recorder, code: string): Promise<void> {
  const kept_text = recorder.text.trim()
  const finish_reason = code === 'turn_stopped' ? 'stopped' : 'error'
  store(turn, recorder, { finish_reason, error_code: code })
  await line.send('error', { code, kept_text })
}

function store({ call, chat }: Turn, recorder: Recorder, end: Partial<StoredMessage>): void {
  const { world } = call
  const created_at = world.clock.time()
  const written = { llm_provider: 'local', llm_model: 'scripted', ...recorder.message, ...end }
  world
    .collection('chat_messages')
    .add(newMessage({ chat_id: chat.id, role: 'assistant', created_at, ...written }))
  Object.assign(chat, { last_message_at: created_at, updated_at: created_at })
  endTurn(chat)
}

/** The first turn gives its chat a name. */
function nameChat({ call, chat, question, wishes }: Turn): string | null {
  if (chat.title !== null) return null
  const title = titleOf(question)
  const name = () => (chat.title ??= title)
  if (!wishes.isUntitled) return name()
  call.world.clock.after(NAMED_LATE_MS, name)
  return null
}

const sendFrame = (line: Frames, event: string | null, data: unknown) =>
  event === null ? line.send(data) : line.send(event, data)

async function sendInvalid(line: Frames): Promise<void> {
  for (const event of [null, ...EVENTS]) await sendFrame(line, event, { wrong: true })
}

/** Somewhere in the answer itself, where something of it has been read. */
function middleOfText(frames: readonly Frame[]): number {
  const end = frames.findLastIndex(({ event }) => event === null)
  const start = frames.slice(0, end).findLastIndex(({ event }) => event !== null) + 1
  return start + Math.min(MOST_TOKENS_BEFORE_BREAK, Math.ceil((end - start) / 2))
}

const waitByClock = (world: World, ms: number, stop: AbortSignal) =>
  new Promise<void>((resolve) => {
    world.clock.after(ms, resolve)
    stop.addEventListener('abort', () => resolve())
  })
