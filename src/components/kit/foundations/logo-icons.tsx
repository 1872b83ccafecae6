/*
 * Draws service and product logos as inline SVG components that share one contract. Each hides
 * itself from assistive technology and spreads the caller's props last on the `svg`, so a caller
 * can replace the attributes set there, `aria-hidden` included. None sets a size of its own; that
 * is left to the caller or a wrapper. The Apple, Windows and Chrome logos take the text colour,
 * while the others carry their own colours.
 */
import { useId } from 'react'
import { MARK_RING_PATH } from './brand-mark'
import type { IconProps } from './icons'

/** Logos of the services we connect to, in their published shapes and colours. */

export function AppleLogo(props: IconProps) {
  // The view box is taller than wide and SVG keeps its proportions by default, so in a 16 px
  // square the drawing is about 13 px wide (16 × 814 / 1000) and centred.
  return (
    <svg viewBox="0 0 814 1000" fill="currentColor" aria-hidden {...props}>
      <path d="M788.1 340.9c-5.8 4.5-108.2 62.2-108.2 190.5 0 148.4 130.3 200.9 134.2 202.2-.6 3.2-20.7 71.9-68.7 141.9-42.8 61.6-87.5 123.1-155.5 123.1s-85.5-39.5-164-39.5c-76.5 0-103.7 40.8-165.9 40.8s-105.6-57-155.5-127C46.7 790.7 0 663 0 541.8c0-194.4 126.4-297.5 250.8-297.5 66.1 0 121.2 43.4 162.7 43.4 39.5 0 101.1-46 176.3-46 28.5 0 130.9 2.6 198.3 99.2zm-234-181.5c31.1-36.9 53.1-88.1 53.1-139.3 0-7.1-.6-14.3-1.9-20.1-50.6 1.9-110.8 33.7-147.1 75.8-28.5 32.4-55.1 83.6-55.1 135.5 0 7.8 1.3 15.6 1.9 18.1 3.2.6 8.4 1.3 13.6 1.3 45.4 0 102.5-30.4 135.5-71.3z" />
    </svg>
  )
}

export function WindowsLogo(props: IconProps) {
  // Four squares of 8.4 units with a gap of 1.2 between them: the first ends at 1 + 8.4 = 9.4, the
  // second starts at 10.6 and ends at 19, which leaves a margin of 1 on both sides.
  return (
    <svg viewBox="0 0 20 20" fill="currentColor" aria-hidden {...props}>
      <path d="M1 1h8.4v8.4H1zM10.6 1H19v8.4h-8.4zM1 10.6h8.4V19H1zM10.6 10.6H19V19h-8.4z" />
    </svg>
  )
}

export function ChromeLogo(props: IconProps) {
  // One path in one colour, so the segments are told apart by the gaps between them. The disc in
  // the middle has a radius of 4.364 around (12, 12), smaller than the opening of about 5.45
  // around it, which leaves a thin ring showing the background.
  return (
    <svg viewBox="0 0 24 24" fill="currentColor" aria-hidden {...props}>
      <path d="M12 0C8.21 0 4.831 1.757 2.632 4.501l3.953 6.848A5.454 5.454 0 0 1 12 6.545h10.691A12 12 0 0 0 12 0zM1.931 5.47A11.943 11.943 0 0 0 0 12c0 6.012 4.42 10.991 10.189 11.864l3.953-6.847a5.45 5.45 0 0 1-6.865-2.29zm13.342 2.166a5.446 5.446 0 0 1 1.45 7.09l.002.001h-.002l-5.344 9.257c.206.01.413.016.621.016 6.627 0 12-5.373 12-12 0-1.54-.29-3.011-.818-4.364zM12 16.364a4.364 4.364 0 1 1 0-8.728 4.364 4.364 0 0 1 0 8.728Z" />
    </svg>
  )
}

export function DropboxLogo(props: IconProps) {
  // The blue sits on the `svg` and the path inherits it. A text colour class therefore changes
  // nothing, but a `fill` prop replaces the blue, because the props come later.
  return (
    <svg viewBox="0 0 24 24" fill="#0061ff" aria-hidden {...props}>
      <path d="M6 1.807 0 5.629l6 3.822 6.001-3.822zM18 1.807l-6 3.822 6 3.822 6-3.822zM0 13.274l6 3.822 6.001-3.822L6 9.452zM18 9.452l-6 3.822 6 3.822 6-3.822zM6 18.371l6.001 3.822 6-3.822-6-3.822z" />
    </svg>
  )
}

export function GmailLogo(props: IconProps) {
  // The paths keep the coordinates they were drawn in, and the group brings them into the 24-unit
  // box. Transforms apply from right to left: the corner (52, 42) moves to the origin, 88 × 66
  // units shrink to 24 × 18, and the shift by 3 centres that height, from 3 to 21.
  return (
    <svg viewBox="0 0 24 24" aria-hidden {...props}>
      <g transform="translate(0 3) scale(.27273) translate(-52 -42)">
        <path fill="#4285f4" d="M58 108h14V74L52 59v43c0 3.32 2.69 6 6 6" />
        <path fill="#34a853" d="M120 108h14c3.32 0 6-2.69 6-6V59l-20 15" />
        <path fill="#fbbc04" d="M120 48v26l20-15v-8c0-7.42-8.47-11.65-14.4-7.2" />
        <path fill="#ea4335" d="M72 74V48l24 18 24-18v26L96 92" />
        <path fill="#c5221f" d="M52 51v8l20 15V48l-5.6-4.2c-5.94-4.45-14.4-.22-14.4 7.2" />
      </g>
    </svg>
  )
}

export function GoogleLogo(props: IconProps) {
  // Each coloured path sets its own `fill`, so a `fill` or text colour from the caller does not
  // reach them. The four pieces meet edge to edge, so moving a point on one of them opens a gap or
  // an overlap at its neighbour.
  return (
    <svg viewBox="0 0 24 24" aria-hidden {...props}>
      <path
        fill="#4285f4"
        d="M22.56 12.25c0-.78-.07-1.53-.2-2.25H12v4.26h5.92c-.26 1.37-1.04 2.53-2.21 3.31v2.77h3.57c2.08-1.92 3.28-4.74 3.28-8.09z"
      />
      <path
        fill="#34a853"
        d="M12 23c2.97 0 5.46-.98 7.28-2.66l-3.57-2.77c-.98.66-2.23 1.06-3.71 1.06-2.86 0-5.29-1.93-6.16-4.53H2.18v2.84C3.99 20.53 7.7 23 12 23z"
      />
      <path
        fill="#fbbc05"
        d="M5.84 14.09c-.22-.66-.35-1.36-.35-2.09s.13-1.43.35-2.09V7.07H2.18C1.43 8.55 1 10.22 1 12s.43 3.45 1.18 4.93l2.85-2.22z"
      />
      <path
        fill="#ea4335"
        d="M12 5.38c1.62 0 3.06.56 4.21 1.64l3.15-3.15C17.45 2.09 14.97 1 12 1 7.7 1 3.99 3.47 2.18 7.07l3.66 2.84c.87-2.6 3.3-4.53 6.16-4.53z"
      />
    </svg>
  )
}

export function GoogleDriveLogo(props: IconProps) {
  return (
    <svg viewBox="0 0 24 24" aria-hidden {...props}>
      <path fill="#0f9d58" d="M7.71 3.5 1.15 15l3.43 6 6.55-11.5z" />
      <path fill="#4285f4" d="M9.73 15 6.3 21h13.12l3.43-6z" />
      <path fill="#ffcd40" d="M22.28 14 15.42 2H8.57l6.86 12z" />
    </svg>
  )
}

/** Names its definitions after the drawn instance: several copies on a page must not borrow each other's. */
export function GoogleCalendarLogo(props: IconProps) {
  // The prefix stands both in the ids and in the `url(#…)` references that point at them. Rename
  // one side alone and a shape loses its gradient, blur or mask.
  const id = useId()
  // The order of painting matters here. The blurred strip from y 296 to 312 is drawn before the
  // flap, which ends at 300, so it shows as a shadow just below the flap. The body mask rounds the
  // corners of what is inside the group. The two rings come last and outside that group, since
  // they begin at y 20, above the body's edge at 60, and the mask would cut them off there.
  return (
    <svg viewBox="0 0 800 859.0954" aria-hidden {...props}>
      <defs>
        <linearGradient id={`${id}-body-gradient`} x1="0" y1="0" x2="0" y2="1">
          <stop stopColor="#ffffff" />
          <stop offset="1" stopColor="#e8eefb" />
        </linearGradient>
        <linearGradient id={`${id}-flap-gradient`} x1="0" y1="0" x2="1" y2="1">
          <stop stopColor="#5e97f6" />
          <stop offset="1" stopColor="#3367d6" />
        </linearGradient>
        <filter id={`${id}-flap-blur`} x="-10%" y="-50%" width="120%" height="200%">
          <feGaussianBlur stdDeviation="6" />
        </filter>
        <mask id={`${id}-body-mask`}>
          <rect x="30" y="60" width="740" height="770" rx="80" fill="#fff" />
        </mask>
        <mask id={`${id}-flap-mask`}>
          <path d="M0 0h800v300H0z" fill="#fff" />
        </mask>
      </defs>
      <g mask={`url(#${id}-body-mask)`}>
        <path d="M30 60h740v770H30z" fill={`url(#${id}-body-gradient)`} />
        <path d="M30 296h740v16H30z" fill="#1a3f8f" opacity=".45" filter={`url(#${id}-flap-blur)`} />
        <g mask={`url(#${id}-flap-mask)`}>
          <path d="M30 60h740v240H30z" fill={`url(#${id}-flap-gradient)`} />
        </g>
        <path
          d="M250 470c18-44 58-66 104-66 58 0 100 32 100 82 0 44-34 72-84 74 56 2 94 32 94 82 0 54-46 88-108 88-54 0-96-26-112-74M530 448l66-40h6v318"
          fill="none"
          stroke="#4285f4"
          strokeWidth="52"
        />
      </g>
      <path d="M220 20v120M580 20v120" stroke="#2a56b8" strokeWidth="56" strokeLinecap="round" />
    </svg>
  )
}

/** The product mark at rest. Its definitions have fixed ids: every copy draws the same. */
export function NotchLogo(props: IconProps) {
  // The core is two circles on the same spot: an opaque gradient, then a tint that fades from half
  // opacity to none. Turning the group by 140 degrees around the circles' own centre leaves their
  // outline as it is and turns just the gradients, which are laid out in the turned coordinates.
  return (
    <svg viewBox="0 0 40 35" fill="none" aria-hidden {...props}>
      <path d={MARK_RING_PATH} stroke="url(#notch-paint0)" strokeWidth="6" strokeLinecap="round" />
      <circle cx="27.5" cy="8.5" r="4" fill="url(#notch-paint1)" />
      <g transform="rotate(140 18 18)">
        <circle cx="18" cy="18" r="6" fill="url(#notch-paint2)" />
        <circle cx="18" cy="18" r="6" fill="url(#notch-paint3)" />
      </g>
      <defs>
        <linearGradient id="notch-paint0" x1="32" y1="19" x2="14" y2="5" gradientUnits="userSpaceOnUse">
          <stop stopColor="#0a2a50" />
          <stop offset="1" stopColor="#3f86db" />
        </linearGradient>
        <linearGradient
          id="notch-paint1"
          x1="27.5"
          y1="4.5"
          x2="27.5"
          y2="12.5"
          gradientUnits="userSpaceOnUse"
        >
          <stop stopColor="#0a2a50" />
          <stop offset="1" stopColor="#3f86db" />
        </linearGradient>
        <linearGradient id="notch-paint2" x1="18" y1="12" x2="18" y2="24" gradientUnits="userSpaceOnUse">
          <stop stopColor="#3f86db" />
          <stop offset="1" stopColor="#0a2a50" />
        </linearGradient>
        <linearGradient id="notch-paint3" x1="12" y1="18" x2="24" y2="18" gradientUnits="userSpaceOnUse">
          <stop stopColor="#1a569c" stopOpacity="0.5" />
          <stop offset="1" stopColor="#1a569c" stopOpacity="0" />
        </linearGradient>
      </defs>
    </svg>
  )
}
