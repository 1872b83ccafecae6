/*
 * Stores three projects of the owner, from a full description down to a bare name.
 */
import type { PracticePart } from '../practice.ts'

export const projects: PracticePart = ({ world, owner, id }) => {
  // `daysAgo` sets two times: a project made 40 days ago was last updated 20 days ago, halfway to
  // now and rounded down to whole days.
  const add = (
    seeded: number,
    name: string,
    description: string | null,
    memory: string | null,
    daysAgo: number,
  ) =>
    world.collection('projects').put({
      id: id(seeded),
      user_id: owner.id,
      name,
      description,
      memory,
      archived_at: seeded === 3 ? world.clock.time(-20 * 86_400_000) : null,
      created_at: world.clock.time(-daysAgo * 86_400_000),
      updated_at: world.clock.time(-Math.floor(daysAgo / 2) * 86_400_000),
    })

  add(
    1,
    'Blood pressure clinic',
    'Everything for the new clinic on Thursday mornings: invitation letters, home reading sheets, the protocol.',
    'Protocol: repeat raised readings after five minutes. Target below 130/80 for most patients.',
    40,
  )
  add(2, 'Diabetes group in Spanish', 'Material for the monthly group, all in Spanish.', null, 12)
  // The number 3 is what makes `add` archive it, 20 days ago.
  add(3, 'Last flu season', null, null, 200)
}
