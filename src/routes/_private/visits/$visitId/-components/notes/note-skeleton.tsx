import { Skeleton } from '@/components/kit/status/skeleton'

/** A note card before its note is known. */
export const NoteSkeleton = () => (
  <article aria-busy className="grid gap-6 pt-2">
    <header className="flex gap-2">
      <Skeleton className="mr-auto h-6 w-28 rounded-full" />
      {['edit', 'copy', 'pdf', 'more'].map((button) => (
        <Skeleton key={button} className="size-8" />
      ))}
    </header>
    <NoteSectionsSkeleton />
  </article>
)

export const NoteSectionsSkeleton = () => (
  <div aria-hidden className="grid max-w-[72ch] gap-8">
    {['w-32', 'w-44', 'w-36', 'w-24'].map((titleWidth) => (
      <div key={titleWidth} className="flex gap-4">
        <Skeleton className="w-0.5 shrink-0" />
        <div className="grid grow gap-3">
          <Skeleton className={`h-5 ${titleWidth}`} />
          <Skeleton className="h-3.5" />
          <Skeleton className="h-3.5 w-11/12" />
          <Skeleton className="h-3.5 w-3/5" />
        </div>
      </div>
    ))}
  </div>
)
