import { Table } from '@/components/kit/data/table'
import type { Cell, ResultPreview } from '@/services/assistant'

type Rows = Extract<ResultPreview, { type: 'rows' }>

/** A small table: a row holds its cells by place, or by the key of their column. */
export function RowsPreview({ preview }: { preview: Rows }) {
  const columns = preview.columns.map((column) =>
    typeof column === 'string' ? { key: column, label: column } : column,
  )
  return (
    <Table.Root size="sm">
      <Table.Header>
        <Table.Row>
          {columns.map(({ label }, index) => (
            <Table.Head key={index}>{label}</Table.Head>
          ))}
        </Table.Row>
      </Table.Header>
      <Table.Body>
        {preview.rows.map((row, rowIndex) => (
          <Table.Row key={rowIndex}>
            {columns.map(({ key }, index) => (
              <Table.Cell key={index}>{cellText(isList(row) ? row[index] : row[key])}</Table.Cell>
            ))}
          </Table.Row>
        ))}
      </Table.Body>
    </Table.Root>
  )
}

const isList = (row: Rows['rows'][number]): row is Cell[] => Array.isArray(row)

const cellText = (cell: Cell | undefined) => (cell === null || cell === undefined ? '' : String(cell))
