import { Table } from '@/components/kit/data/table'
import { t } from '@/i18n'
import type { BlockProps } from '@/services/assistant'
import { formatBlockValue } from './block-values'
import { GenerativeUiBlock } from './generative-ui-block'

export const BlockTable = ({ title, columns, rows }: BlockProps<'Table'>) => (
  <GenerativeUiBlock title={title}>
    {rows.length === 0 ? (
      <p className="text-sm text-base-foreground-muted">{t('chat.generativeUi.table.empty')}</p>
    ) : (
      <Table.Root size="sm">
        <Table.Header>
          <Table.Row>
            {columns.map(({ key, label }) => (
              <Table.Head key={key} className="font-semibold text-base-foreground-muted">
                {label}
              </Table.Head>
            ))}
          </Table.Row>
        </Table.Header>
        <Table.Body>
          {rows.map((row, index) => (
            <Table.Row key={index}>
              {columns.map(({ key }) => (
                <Table.Cell key={key} className="whitespace-normal tabular-nums">
                  {formatBlockValue(row[key])}
                </Table.Cell>
              ))}
            </Table.Row>
          ))}
        </Table.Body>
      </Table.Root>
    )}
  </GenerativeUiBlock>
)
