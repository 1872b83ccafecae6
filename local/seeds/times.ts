import type { World } from '../core/world/world.ts'

export function minutesFromNow(world: World, minutes: number): string {
  return world.clock.time(minutes * 60_000)
}

/** `dayAt(world, -1, '09:30')` is yesterday at half past nine in the machine's time zone. */
export function dayAt(world: World, days: number, time: string): string {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  const day = new Date(world.clock.now())
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() + days, hours, minutes).toISOString()
}

/** `dayOf(world, -1)` is yesterday (`yyyy-mm-dd`) in the machine's time zone. */
export function dayOf(world: World, days: number): string {
  return new Intl.DateTimeFormat('en-CA').format(new Date(dayAt(world, days, '12:00')))
}

/** So many minutes ago, but not yesterday. */
export function earlierToday(world: World, minutes: number): string {
  const midnight = dayAt(world, 0, '00:00')
  const time = minutesFromNow(world, -minutes)
  return time > midnight ? time : midnight
}
