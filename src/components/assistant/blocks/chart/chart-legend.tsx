import { LINE_WIDTH, seriesLook } from './chart-look'

/** The names stand in the table behind the chart, too. */
export const ChartLegend = ({ isLine, labels }: { isLine: boolean; labels: readonly string[] }) => (
  <ul data-slot="chart-legend" aria-hidden className="flex flex-wrap gap-x-3 gap-y-1 text-xs">
    {labels.map((label, index) => (
      <li key={`${index} ${label}`} className="flex items-center gap-1.5 text-base-foreground-muted">
        {isLine ? <LineSample index={index} /> : <DotSample index={index} />}
        {label}
      </li>
    ))}
  </ul>
)

function LineSample({ index }: { index: number }) {
  const { stroke, dash } = seriesLook(index)
  return (
    <svg width={16} height={8} className="shrink-0">
      <line x2={16} y1={4} y2={4} stroke={stroke} strokeWidth={LINE_WIDTH} strokeDasharray={dash} />
    </svg>
  )
}

const DotSample = ({ index }: { index: number }) => (
  <span className="size-2 shrink-0 rounded-full" style={{ background: seriesLook(index).stroke }} />
)
