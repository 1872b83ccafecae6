/*
 * Checks that the preview answers a request for part of a video with just that part.
 */
import { Hono } from 'hono'
import { expect, test } from 'vitest'
import type { Environment } from '../core/server/call.ts'
import { preview } from './preview.ts'

test('a video comes in the parts that are asked for', async () => {
  const app = new Hono<Environment>()
  preview(app, 'public')
  // Both ends of a range count, so `0-1` means two bytes.
  const answer = await app.request('/videos/new-features/ai-assistant/ai-assistant-720p.mp4', {
    headers: { Range: 'bytes=0-1' },
  })
  expect([answer.status, (await answer.arrayBuffer()).byteLength]).toEqual([206, 2])
})
