import { Skeleton } from '@/components/kit/status/skeleton'

type ListSkeletonProps = { label: string; rowCount?: number }

export const ListSkeleton = ({ label, rowCount = 5 }: ListSkeletonProps) => (
  <div role="status" aria-busy aria-label={label} className="grid gap-3">
    {Array.from({ length: rowCount }, (_, row) => (
      <Skeleton key={row} className="h-14 w-full" />
    ))}
  </div>
)
