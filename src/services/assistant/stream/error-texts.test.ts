/*
 * Checks the wording for one code in both places where it can appear: under the composer and below
 * an unfinished answer.
 */
import { expect, test } from 'vitest'
import { chatErrorText, endingText } from './error-texts'

// Codes without an ending of their own, here the first, second and last, get the general sentence
// below an answer, even where a refused message has a specific one.
test.each([
  [
    'message_too_long',
    'Your message is too long. Shorten it to 60,000 characters or fewer.',
    "This reply didn't finish.",
  ],
  ['upload_not_found', 'The upload expired. Please try again.', "This reply didn't finish."],
  [
    'context_too_long',
    'This conversation is too long to continue. Start a new chat.',
    'This conversation is too long to continue. Start a new chat.',
  ],
  ['invented_tomorrow', 'The assistant did not answer. Try again.', "This reply didn't finish."],
])('%s has its words for a refused message and for an answer', (code, refused, ended) => {
  expect(chatErrorText({ code })).toBe(refused)
  expect(endingText(code, true)).toBe(ended)
})

// Only for this code does endingText look at hasPartialText.
test('an answer that broke off says whether a part of it is there', () => {
  expect(endingText('model_unavailable', false)).toBe("The assistant's model was not available. Try again.")
  expect(endingText('model_unavailable', true)).toMatch(/^The assistant was unavailable/)
})
