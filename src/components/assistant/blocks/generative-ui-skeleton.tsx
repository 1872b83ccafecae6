import type { ReactNode } from 'react'
import { Skeleton } from '@/components/kit/status/skeleton'
import type { BlockType } from '@/services/assistant'

interface GenerativeUiSkeletonProps {
  /** Which block is being written, as far as it is known. */
  component: string | undefined
  label: string
}

/** Holds the place of a block that is being written. */
export const GenerativeUiSkeleton = ({ component, label }: GenerativeUiSkeletonProps) => (
  <div data-slot="generative-ui-skeleton" role="status" aria-label={label}>
    {Object.entries(SHAPES).find(([type]) => type === component)?.[1] ?? OTHER_SHAPE}
  </div>
)

const Line = ({ className = 'w-full' }: { className?: string }) => <Skeleton className={`h-3 ${className}`} />

const TitledCard = ({ children }: { children: ReactNode }) => (
  <div className="flex flex-col gap-3 rounded-lg border border-base-border p-3">
    <Skeleton className="h-4 w-2/5" />
    {children}
  </div>
)

const times = (count: number, draw: (index: number) => ReactNode) =>
  Array.from({ length: count }, (_, index) => draw(index))

const BAR_HEIGHTS = ['h-1/3', 'h-1/2', 'h-2/3', 'h-2/5', 'h-4/5', 'h-3/5']

const OTHER_SHAPE = (
  <div className="flex flex-col gap-2">
    <Line />
    <Line className="w-2/3" />
  </div>
)

const SHAPES: Record<BlockType, ReactNode> = {
  Chart: (
    <TitledCard>
      <div className="flex h-32 items-end gap-3 border-s border-b border-base-border px-3">
        {BAR_HEIGHTS.map((height) => (
          <Skeleton key={height} className={`flex-1 rounded-b-none ${height}`} />
        ))}
      </div>
    </TitledCard>
  ),
  Table: (
    <TitledCard>
      <div className="divide-y divide-base-border">
        {times(5, (row) => (
          <div key={row} className="grid grid-cols-3 gap-4 py-2">
            {times(3, (cell) => (
              <Line key={cell} />
            ))}
          </div>
        ))}
      </div>
    </TitledCard>
  ),
  Checklist: (
    <TitledCard>
      {times(3, (row) => (
        <div key={row} className="flex items-center gap-2">
          <Skeleton className="size-4 rounded-sm" />
          <Line className="w-1/2" />
        </div>
      ))}
    </TitledCard>
  ),
  Timeline: (
    <div className="ms-1 flex flex-col gap-4 border-s border-base-border">
      {times(4, (item) => (
        <div key={item} className="relative flex flex-col gap-2 ps-4">
          <Skeleton className="absolute -start-1 top-0.5 size-2 rounded-full" />
          <Line className="w-16" />
          <Skeleton className="h-4 w-1/2" />
          <Line className="w-1/3" />
        </div>
      ))}
    </div>
  ),
  StatGroup: (
    <div className="grid grid-cols-3 gap-2">
      {times(3, (stat) => (
        <div key={stat} className="flex flex-col gap-2 rounded-lg border border-base-border p-3">
          <Line className="w-2/3" />
          <Skeleton className="h-6 w-1/2" />
        </div>
      ))}
    </div>
  ),
  Callout: (
    <div className="flex gap-3 rounded-lg border-s-4 border-base-border p-3">
      <Skeleton className="size-5 shrink-0 rounded-full" />
      <div className="grow">{OTHER_SHAPE}</div>
    </div>
  ),
  FileCard: (
    <div className="flex items-center gap-3 rounded-lg border border-base-border p-3">
      <Skeleton className="size-10 shrink-0" />
      <div className="grow">{OTHER_SHAPE}</div>
    </div>
  ),
}
