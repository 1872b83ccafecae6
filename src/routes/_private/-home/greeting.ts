import type { TextKey } from '@/i18n'
import type { CurrentUser } from '@/services/users/records'

const MORNING_END_HOUR = 12
const AFTERNOON_END_HOUR = 18
const WELCOME_WINDOW_MS = 86_400_000

type Greeted = Pick<CurrentUser, 'name' | 'emailAddress' | 'createdAt'>

function partOfDay(now: Date) {
  const hour = now.getHours()
  if (hour < MORNING_END_HOUR) return 'morning'
  return hour < AFTERNOON_END_HOUR ? 'afternoon' : 'evening'
}

function isNewcomer({ createdAt }: Greeted, now: Date) {
  const age = now.getTime() - Date.parse(createdAt)
  return age >= 0 && age < WELCOME_WINDOW_MS
}

/** Null for an account that is only named after its address. A title such as "Dr." is no first name. */
export function greetingFirstName({ name, emailAddress }: Greeted): string | null {
  const fullName = name.trim()
  if (fullName === '' || fullName === emailAddress.split('@')[0]) return null
  const [first = '', second] = fullName.split(/\s+/)
  return first.endsWith('.') && second ? second : first
}

export function greetingOf(user: Greeted, now: Date): { key: TextKey; name?: string } {
  const part = isNewcomer(user, now) ? 'welcome' : partOfDay(now)
  const name = greetingFirstName(user)
  return name ? { key: `home.header.greeting.${part}Named`, name } : { key: `home.header.greeting.${part}` }
}
