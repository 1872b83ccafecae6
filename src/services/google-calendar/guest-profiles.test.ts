import { expect, test } from 'vitest'
import { z } from 'zod'
import { fakeBackend, type SentRequest } from '@/config/testing/fake-backend'
import { fetchGuestProfiles } from './api'
import { toGuestList } from './queries'

const addresses = (count: number) => Array.from({ length: count }, (_, index) => `guest-${index}@x.example`)

const emailsOf = ({ body }: SentRequest) => z.object({ emails: z.array(z.string()) }).parse(body).emails

const profileOf = (email: string) => ({
  email,
  display_name: null,
  photo_url: null,
  kind: 'person',
  members: [],
})

test('1,234 guests take three requests, and one silent directory counts for all', async () => {
  const emails = addresses(1234)
  const requests = fakeBackend((request) => {
    const asked = emailsOf(request)
    const isSecondChunk = asked[0] === emails[500]
    return { data: { profiles: asked.map(profileOf), people_unreachable: isSecondChunk } }
  })

  const { profiles, peopleUnreachable } = await fetchGuestProfiles(emails)

  expect(requests.map((request) => emailsOf(request).length)).toEqual([500, 500, 234])
  expect(profiles.map(({ email }) => email)).toEqual(emails)
  expect(peopleUnreachable).toBe(true)
})

test('the same guests are one question, however they are written', () => {
  expect(toGuestList([' Bo@x.example', 'ana@x.example', 'bo@X.example', ' '])).toEqual([
    'ana@x.example',
    'bo@x.example',
  ])
})
