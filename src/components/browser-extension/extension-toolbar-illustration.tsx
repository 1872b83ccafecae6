import { AppLogo } from '@/components/kit/foundations/app-logo'
import { Icons } from '@/components/kit/foundations/icons'
import { HIGHLIGHTED } from './highlighted'

/** The browser's toolbar with its list of extensions: where the pin is. */
export const ExtensionToolbarIllustration = () => (
  <div
    aria-hidden
    className="overflow-hidden rounded-xl border border-base-border bg-base-background-muted p-3 select-none"
  >
    <div className="flex items-center gap-2 rounded-lg bg-base-background p-2 text-base-foreground-muted">
      <span className="h-5 flex-1 rounded-full bg-base-background-hover" />
      <span className={`grid size-7 place-items-center rounded-full ${HIGHLIGHTED}`}>
        <Icons.Puzzle className="size-4" />
      </span>
      <Icons.EllipsisVertical className="size-4" />
    </div>
    <div className="mt-2 ml-auto flex w-48 items-center gap-2 rounded-lg bg-base-background p-2 text-sm shadow-md">
      <AppLogo className="size-5" />
      <span className="flex-1 font-medium">Halvend</span>
      <span className={`grid size-7 place-items-center rounded-full ${HIGHLIGHTED}`}>
        <Icons.Pin className="size-4" />
      </span>
    </div>
  </div>
)
