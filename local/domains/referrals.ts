import { z } from 'zod'
import { without } from '../core/world/collection.ts'
import { sendMail } from '../core/practice/mail.ts'
import type { Module } from '../core/server/module.ts'
import { roleOf } from '../core/people/people.ts'
import { emailAddress } from '../core/server/values.ts'

type StoredReferrals = {
  /** The user who refers. */
  id: number
  referral_code: string
  registered_count: number
  converted_count: number
  pending_count: number
  pending_amount_cents: number
  credited_amount_cents: number
  available_credit_cents: number
}

declare module '../core/world/world.ts' {
  interface Collections {
    referrals: StoredReferrals
  }
}

const DAY_MS = 86_400_000

export const referrals: Module = ({ api, world }) => {
  const stored = world.collection('referrals')

  api.get('referrals/summary', ({ user }) => {
    const own = ownReferrals(user.id)
    const earnsCredit = roleOf(world, user) === 'owner'
    return { ...without(own, 'id'), available_credit_cents: earnsCredit ? own.available_credit_cents : null }
  })

  api.post('referrals/invitations', (call) => {
    const { email } = call.read(z.object({ email: emailAddress }))
    world.limits.count(`referrals:${call.user.id}`, 10, DAY_MS)
    sendMail(world, {
      to: email,
      subject: `${call.user.name} invites you to Halvend`,
      text: `Try it here: ${world.webOrigin}/?ref=${ownReferrals(call.user.id).referral_code}`,
    })
  })

  function ownReferrals(userId: number): StoredReferrals {
    return (
      stored.get(userId) ??
      stored.put({
        id: userId,
        referral_code: `friend-${userId}`,
        registered_count: 0,
        converted_count: 0,
        pending_count: 0,
        pending_amount_cents: 0,
        credited_amount_cents: 0,
        available_credit_cents: 0,
      })
    )
  }
}
