/*
 * Serves dictation: a user's own word list, a short-lived speech code and the cleaning up of
 * dictated text. The word list lives on the user and is replaced as a whole.
 */
import { z } from 'zod'
import { language } from '../scripts/consultation.ts'
import type { Module } from '../core/server/module.ts'
import { giveCode } from '../core/people/one-time-codes.ts'
import { requireAgreement } from '../core/people/people.ts'
import { cleanUpDictation } from '../scripts/clean-up-dictation.ts'

/**
 * Words are trimmed before they are compared, and case is ignored, so "Aspirin" and " aspirin"
 * count as the same word and the list is turned down.
 */
const words = z
  .array(z.string().trim().min(1, 'Enter a word.').max(50, 'Use up to 50 characters.'))
  .max(200, 'Keep up to 200 words.')
  .refine((list) => new Set(list.map((word) => word.toLowerCase())).size === list.length, 'No word twice.')

/** Dictation into other applications: its words, its speech token, its tidying up. */
export const dictation: Module = ({ api, world }) => {
  api.get('me/dictate/dictionary', ({ user }) => ({ words: user.dictionary }))

  api.put('me/dictate/dictionary', (call) => {
    call.user.dictionary = call.read(z.object({ words })).words
    return { words: call.user.dictionary }
  })

  api.post('me/dictate/transcript-token', ({ user }) => {
    // Comes before the code is made, so that a refusal leaves none behind.
    requireAgreement(world, user)
    // The code carries the user in its subject, as in `dictation/7`, and is given a lifetime of
    // 600,000 ms, ten minutes.
    return { token: giveCode(world, 'speech', `dictation/${user.id}`, 600_000) }
  })

  api.post('me/dictate/cleanup', (call) => {
    const { text } = call.read(z.object({ text: z.string(), language: language.nullish() }))
    return { text: cleanUpDictation(text) }
  })
}
