import { Skeleton } from '@/components/kit/status/skeleton'
import { NoteSectionsSkeleton } from './notes/note-skeleton'

export const VisitPageSkeleton = () => (
  <div aria-busy className="mx-auto flex w-full max-w-4xl flex-col gap-6 px-4 py-4 sm:px-8">
    <div className="grid gap-2">
      <Skeleton className="h-8 w-64 max-w-full" />
      <Skeleton className="h-4 w-40" />
    </div>
    <div className="flex flex-wrap gap-2">
      <Skeleton className="h-11 w-64 rounded-full" />
      <Skeleton className="ml-auto h-7 w-48 rounded-full max-md:hidden" />
    </div>
    <NoteSectionsSkeleton />
  </div>
)
