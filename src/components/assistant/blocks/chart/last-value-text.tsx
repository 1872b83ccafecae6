import type { LabelProps } from 'recharts'
import { CHART_TEXT } from './chart-look'
import type { LastValueLabel } from './last-value-labels'

const LEFT_OF_POINT_PX = 6

/** Draws the last value of a series beside its point, and nothing at the other points. */
export const lastValueText = (label: LastValueLabel | undefined) =>
  function LastValueText({ index, value, x, y }: LabelProps) {
    if (!label || index !== label.lastIndex || value === undefined || value === null) return null
    return (
      <text x={Number(x) - LEFT_OF_POINT_PX} y={Number(y)} dy={label.dy} textAnchor="end" {...CHART_TEXT}>
        {String(value)}
      </text>
    )
  }
