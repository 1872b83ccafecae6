import type { World } from '../../../core/world/world.ts'
import type { Answer } from '../answers/answer.ts'
import { newMessage, type StoredMessage } from '../message.ts'
import type { StoredChat } from '../stored.ts'
import { framesOf } from './frames.ts'
import { Recorder } from './recorder.ts'

/** Stores an answer that nobody watched being written. `end` says how it ended when it did not end well. */
export function storeTurn(
  world: World,
  chat: StoredChat,
  answer: Answer,
  end: Partial<StoredMessage> & Pick<StoredMessage, 'created_at'>,
): StoredMessage {
  const recorder = new Recorder(world, Date.parse(end.created_at))
  for (const frame of framesOf(world, answer, chat.id)) recorder.take(frame)
  const id = end.id ?? world.newId('chat_messages')
  const written = { ...recorder.message, finish_reason: answer.finish, ...end }
  return world
    .collection('chat_messages')
    .put({ ...newMessage({ chat_id: chat.id, role: 'assistant', ...written }), id })
}
