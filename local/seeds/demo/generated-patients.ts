const FIRST_NAMES = [
  'Ana',
  'Björn',
  'Chen',
  'Daria',
  'Elias',
  'Fatima',
  'Gustavo',
  'Hana',
  'Ivan',
  'Jamila',
  'Kofi',
  'Lucía',
  'Marek',
  'Nadia',
  'Oscar',
  'Paula',
  'Quentin',
]

const LAST_NAMES = [
  'Abbott',
  'Becker',
  'Castillo',
  'Dubois',
  'Eriksen',
  'Ferrara',
  'Gupta',
  'Hughes',
  'Ito',
  'José',
  'Kowalski',
  'Lindgren',
  'Mbeki',
]

// Some of them speak Spanish, and some come to talk about their sleep.
const SCRIPTS = ['follow-up', 'therapy', 'follow-up', 'spanish', 'therapy']

type Person = { first_name: string; last_name: string; date_of_birth: string; script: string }

/** People for three pages of the list, the same ones every time. */
export function generatedPatients(count = 34): Person[] {
  return Array.from({ length: count }, (_, index) => {
    const year = 1940 + ((index * 7) % 70)
    const month = 1 + (index % 12)
    const day = 1 + ((index * 5) % 28)
    const pad = (number: number) => String(number).padStart(2, '0')
    return {
      first_name: FIRST_NAMES[index % FIRST_NAMES.length] ?? '',
      last_name: LAST_NAMES[(index * 3 + Math.floor(index / FIRST_NAMES.length)) % LAST_NAMES.length] ?? '',
      date_of_birth: `${year}-${pad(month)}-${pad(day)}`,
      script: SCRIPTS[index % SCRIPTS.length] ?? 'follow-up',
    }
  })
}
