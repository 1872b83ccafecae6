import { Skeleton } from '@/components/kit/status/skeleton'
import { AtEachHour, DayCell, GridBody, GridFrame, GridRow, HOUR_LINES } from './grid-frame'

const DAYS = Array.from({ length: 7 }, (_, day) => day)

export const CalendarGridSkeleton = () => (
  <GridFrame
    header={
      <GridRow>
        {DAYS.map((day) => (
          <DayCell key={day} isHiddenOnMobile={day > 0} className="grid justify-items-center gap-1 py-2">
            <Skeleton className="h-4 w-8" />
            <Skeleton className="size-7 rounded-full" />
          </DayCell>
        ))}
      </GridRow>
    }
  >
    <GridBody gutter={<AtEachHour>{() => <Skeleton className="block h-3 w-8" />}</AtEachHour>}>
      {DAYS.map((day) => (
        <DayCell key={day} isHiddenOnMobile={day > 0} className={HOUR_LINES} />
      ))}
    </GridBody>
  </GridFrame>
)
