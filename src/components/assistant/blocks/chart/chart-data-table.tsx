import { t } from '@/i18n'
import type { BlockProps } from '@/services/assistant'
import { formatBlockValue } from '../block-values'

/** For those who don't see the chart, and for everybody when it can't be drawn. */
export const ChartDataTable = ({ x_key, series, data }: BlockProps<'Chart'>) => (
  <table className="w-full text-left text-sm">
    <caption className="text-left text-xs text-base-foreground-muted">
      {t('chat.generativeUi.chart.dataTable')}
    </caption>
    <thead>
      <tr>
        <th scope="col">{x_key}</th>
        {series.map(({ key, label }) => (
          <th key={key} scope="col">
            {label}
          </th>
        ))}
      </tr>
    </thead>
    <tbody>
      {data.map((row, index) => (
        <tr key={index}>
          <th scope="row" className="font-normal">
            {formatBlockValue(row[x_key])}
          </th>
          {series.map(({ key }) => (
            <td key={key}>{formatBlockValue(row[key])}</td>
          ))}
        </tr>
      ))}
    </tbody>
  </table>
)
