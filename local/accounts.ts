import type { World } from './core/world/world.ts'

/** Who can sign in, one a line, as the start prints it. */
export function signInList(world: World): string {
  const people = world.collection('users').filter(({ is_deleted }) => !is_deleted)
  const widest = Math.max(...people.map(({ email_address }) => email_address.length))
  return people
    .map(({ email_address, name, password, one_time_code }) => {
      const code = one_time_code ? `, one-time code ${one_time_code}` : ''
      return `  ${email_address.padEnd(widest)}  ${password}  ${name}${code}`
    })
    .join('\n')
}
