import type { Icon, IconProps } from '../foundations/icons'

/** The letters of the file types, each in a box 36 wide and 56 high. */
const LETTERS = {
  C: 'M34 12C30 4 25 0 18 0 7 0 0 11 0 28s7 28 18 28c7 0 12-4 16-12',
  D: 'M2 0v56h8c16 0 24-12 24-28S26 0 10 0Z',
  F: 'M2 56V0h30M2 27h24',
  G: 'M34 12C30 4 25 0 18 0 7 0 0 11 0 28s7 28 18 28c7 0 12-3 16-9V30H20',
  J: 'M30 0v38c0 12-5 18-14 18-7 0-12-4-14-10',
  L: 'M4 0v56h28',
  N: 'M2 56V0l32 56V0',
  O: 'M18 0C7 0 0 11 0 28s7 28 18 28 18-11 18-28S29 0 18 0Z',
  P: 'M2 56V0h14c12 0 18 7 18 17s-6 17-18 17H2',
  S: 'M32 9C28 3 23 0 17 0 8 0 2 5 2 13c0 18 32 10 32 29 0 9-7 14-17 14-7 0-13-3-17-10',
  T: 'M0 0h36M18 0v56',
  V: 'm0 0 18 56L36 0',
  X: 'm2 0 32 56M34 0 2 56',
} as const

type Letter = keyof typeof LETTERS

const outline = { fill: 'none', stroke: 'currentColor', strokeWidth: 16, strokeLinecap: 'round' } as const

export function FileOutline(props: IconProps) {
  return (
    <svg viewBox="0 0 256 256" aria-hidden {...outline} strokeLinejoin="round" {...props}>
      <path d="M152 32H56a8 8 0 0 0-8 8v176a8 8 0 0 0 8 8h144a8 8 0 0 0 8-8V88ZM152 32v56h56" />
    </svg>
  )
}

/** The upper part of a page with the name of the file type below it. */
export function fileTypeIcon(...letters: [Letter, Letter, Letter]): Icon {
  return (props) => (
    <svg viewBox="0 0 256 256" aria-hidden {...outline} strokeLinejoin="round" {...props}>
      <path d="M48 112V40a8 8 0 0 1 8-8h96l56 56v24M152 32v56h56" />
      {letters.map((letter, index) => (
        <path key={index} d={LETTERS[letter]} transform={`translate(${40 + index * 70} 152)`} />
      ))}
    </svg>
  )
}
