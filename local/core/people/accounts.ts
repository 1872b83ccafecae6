import type { StoredUser } from './people.ts'
import type { World } from '../world/world.ts'

/** Someone who has an account with Sorvanta, but no user here (yet). */
export type Account = {
  /** The address, in lower case. */
  id: string
  name: string
  password: string | null
  refusal: 'account_deleted' | 'email_linked_to_partner' | null
}

export function findUserByEmail(world: World, email: string): StoredUser | undefined {
  const address = email.trim().toLowerCase()
  return world.collection('users').find(({ email_address }) => email_address.toLowerCase() === address)
}

export function findAccount(world: World, email: string): Account | undefined {
  const user = findUserByEmail(world, email)
  if (!user) return world.collection('accounts').get(email.trim().toLowerCase())
  const refusal = user.is_deleted ? 'account_deleted' : null
  return { id: user.email_address.toLowerCase(), name: user.name, password: user.password, refusal }
}
