import { Dialog } from 'radix-ui'

/** The column beside the page, or the drawer that takes its place on narrow screens. */
export type RailSurface = 'rail' | 'drawer'

const TITLE = 'flex min-h-(--top-bar-height) items-center px-2.5 text-sm font-medium'

export const ContextRailTitle = ({ surface, children }: { surface: RailSurface; children: string }) =>
  surface === 'drawer' ? (
    <Dialog.Title className={TITLE}>{children}</Dialog.Title>
  ) : (
    <p className={TITLE}>{children}</p>
  )
