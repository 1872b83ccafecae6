import { randomUUID } from 'node:crypto'
import type { World } from '../../../core/world/world.ts'
import type { Beat } from '../answers/answer.ts'
import type { ChatFile } from '../message.ts'

/** Keeps a file that the assistant writes, for its chat and for the list of the patient's files. */
export function storeFile(
  world: World,
  chat_id: number,
  { name, mime_type, text }: Extract<Beat, { type: 'file' }>,
): ChatFile {
  const chat = world.collection('chats').get(chat_id)
  const id = randomUUID()
  const file = { id, name, mime_type, size: Buffer.byteLength(text) }
  world.collection('chat_files').put({ ...file, chat_id, text })
  if (chat?.patient_id) {
    const { user_id, patient_id, title: chat_title } = chat
    const created_at = world.clock.time()
    world
      .collection('patient_chat_files')
      .put({ ...file, user_id, patient_id, chat_id, chat_title, created_at })
  }
  return file
}
