import { z } from 'zod'
import { eventStream } from '../../core/server/event-stream.ts'
import type { Module } from '../../core/server/module.ts'
import { id } from '../../core/server/values.ts'
import { scriptWords } from '../../scripts/catalogue.ts'
import { chatOf, openPatient } from './access.ts'
import { newMessage } from './message.ts'
import { messagesOf, type StoredChat } from './stored.ts'
import { withoutWords } from './turn/words.ts'
import type { World } from '../../core/world/world.ts'

const HANDOFF = z.object({
  content: z.string().min(1),
  draft: z.string().nullish(),
  patient_id: id,
})
const LATE_MS = 6_000
const USAGE = {
  input_tokens: 900,
  cached_input_tokens: 0,
  output_tokens: 60,
  cost_usd: 0.002,
  web_search_count: 0,
}

/** Sums up a practice chat, as the first message for the chat of a patient. */
export const handoff: Module = ({ api, world }) => {
  api.post('chats/:id/handoff', (call) => {
    const chat = chatOf(call)
    const { content, draft, patient_id } = call.read(HANDOFF)
    const patient = openPatient(world, call.user, patient_id)
    const patient_name = `${patient.first_name} ${patient.last_name}`
    const earlier = summaryOf(world, chat)
    const created_at = world.clock.time()
    const link = { chat_id: null, patient_id, patient_name }
    const message = world
      .collection('chat_messages')
      .add(newMessage({ chat_id: chat.id, role: 'user', content, created_at, handoff: link }))
    Object.assign(chat, { last_message_at: created_at, updated_at: created_at })
    const words = call.rule?.script ? [call.rule.script] : scriptWords(content)

    return eventStream(call, `chats/${chat.id}`, async ({ send }) => {
      await send('handoff', { message_id: message.id })
      if (words.includes('fail')) {
        await send('error', { code: 'model_unavailable', kept_text: '' })
        return
      }
      if (words.includes('late')) await new Promise<void>((go) => void world.clock.after(LATE_MS, go))
      const asked = withoutWords(draft ?? '') || `Give me an overview of ${patient.first_name}.`
      const text = words.includes('empty') ? '' : [asked, earlier].filter(Boolean).join('\n\n')
      for (const [index, token] of (text.match(/\s*\S+/g) ?? []).entries()) {
        await send({ token, seq: index + 1 })
      }
      await send('done', { usage: USAGE, finish_reason: 'complete', elapsed_ms: 1_400, steps_count: 0 })
    })
  })
}

/** What the practice chat was about, in the clinician's own words. */
function summaryOf(world: World, chat: StoredChat): string {
  const asked = messagesOf(world, chat)
    .filter(({ role, handoff }) => role === 'user' && !handoff)
    .map(({ content }) => withoutWords(content))
    .filter(Boolean)
  return asked.length > 0 ? `Before that I asked: ${asked.slice(-3).join(' ')}` : ''
}
