import { Skeleton } from '@/components/kit/status/skeleton'

export const SessionSkeleton = () => (
  <div aria-hidden className="mx-auto flex w-full max-w-5xl flex-col gap-6 p-4 sm:p-8">
    <div className="grid gap-2">
      <Skeleton className="h-8 w-64 max-w-full" />
      <Skeleton className="h-4 w-40" />
    </div>
    <Skeleton className="h-14" />
    <Skeleton className="h-40" />
    <Skeleton className="h-56" />
  </div>
)
