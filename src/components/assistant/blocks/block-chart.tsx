import { CatchBoundary } from '@tanstack/react-router'
import { lazy, Suspense } from 'react'
import { Skeleton } from '@/components/kit/status/skeleton'
import { t } from '@/i18n'
import type { BlockProps } from '@/services/assistant'
import { ChartDataTable } from './chart/chart-data-table'
import { ChartLegend } from './chart/chart-legend'
import { isDrawnWhole, normalizeChartRows } from './chart/chart-rows'
import { placeLastValueLabels } from './chart/last-value-labels'
import { GenerativeUiBlock } from './generative-ui-block'

/** The library that draws comes with the first chart. */
const ChartDrawing = lazy(async () => ({ default: (await import('./chart/chart-drawing')).ChartDrawing }))

export function BlockChart(chart: BlockProps<'Chart'>) {
  const { kind, title, series, data } = chart
  const legend = series.length > 1 && (
    <ChartLegend isLine={kind !== 'bar'} labels={series.map(({ label }) => label)} />
  )
  const isWhole = isDrawnWhole(data, series)
  return (
    <GenerativeUiBlock title={title} aside={legend}>
      <CatchBoundary getResetKey={() => kind} errorComponent={() => <ChartDataTable {...chart} />}>
        <ChartPicture {...chart} isWhole={isWhole} />
        {/* On paper nobody can point at a value, and a chart that was never seen is not drawn. */}
        <div className={isWhole ? 'sr-only print:not-sr-only' : 'mt-3'}>
          <ChartDataTable {...chart} />
        </div>
      </CatchBoundary>
    </GenerativeUiBlock>
  )
}

type ChartPictureProps = BlockProps<'Chart'> & { isWhole: boolean }

function ChartPicture({ kind, title, x_key: xKey, series, data, isWhole }: ChartPictureProps) {
  const rows = normalizeChartRows(data, xKey, series)
  const labels = placeLastValueLabels(
    rows,
    series.map(({ key }) => key),
  )
  // The table below has what there is.
  if (!isWhole && labels.every(({ lastIndex }) => lastIndex < 0)) return null
  return (
    <div
      role="img"
      aria-label={t('chat.generativeUi.chart.label', { title })}
      // Numbers that are wider than their axis reach into the edge of the card.
      className="h-56 w-full contain-layout contain-size print:not-has-data-whole:hidden [&_svg]:overflow-visible print:[&_.recharts-wrapper]:w-full!"
    >
      <Suspense fallback={<Skeleton className="h-full" />}>
        <ChartDrawing kind={kind} data={rows} labels={labels} series={series} xKey={xKey} isWhole={isWhole} />
      </Suspense>
    </div>
  )
}
