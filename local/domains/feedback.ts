/*
 * Takes feedback as a form, checks its fields and the size of its attachment, and writes the
 * fields to the world's log as an event.
 */
import { z } from 'zod'
import { check } from '../core/server/call.ts'
import type { Module } from '../core/server/module.ts'
import { invalid } from '../core/server/refusal.ts'

/**
 * The limit itself still passes: 26,214,400 bytes are accepted, one more is turned down.
 */
const LARGEST_ATTACHMENT_BYTES = 25 * 1024 * 1024

const FEEDBACK = z.object({
  category: z.enum(['bug', 'idea', 'other']),
  message: z.string().trim().min(3, 'Write at least 3 characters.').max(2_000, 'Use up to 2,000 characters.'),
  app_version: z.string(),
  platform: z.string(),
  route: z.string(),
})

export const feedback: Module = ({ api, world }) => {
  api.post('feedback', async (call) => {
    const form = await call.form()
    const attachment = form.get('attachment')
    // Only a real file has a size to check; a missing attachment or a plain text field goes past
    // this test.
    if (attachment instanceof Blob && attachment.size > LARGEST_ATTACHMENT_BYTES)
      invalid({ attachment: 'Choose a file of up to 25 MB.' })
    const properties = check(FEEDBACK, Object.fromEntries(form))
    world.log.add({ kind: 'event', source: 'feedback', name: properties.category, properties })
  })
}
