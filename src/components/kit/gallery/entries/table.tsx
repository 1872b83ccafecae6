/*
 * Shows the table with a caption, with the list header, in its small size and while loading. The
 * first three go through Example, which lays out the same sessions each time; the loading one
 * builds its own short table from bars.
 */
import type { ComponentProps } from 'react'
import { Checkbox } from '../../forms/checkbox'
import { Table } from '../../data/table'
import type { GalleryEntry } from '../entries'

/**
 * The patient's name is also the React key of the row and the name of its checkbox, so it must be
 * unique in this list.
 */
const sessions = [
  { patient: 'Lin Okafor', type: 'In person', date: 'Mar 9, 2026', minutes: 32 },
  { patient: 'Jonas Meyer', type: 'Telehealth', date: 'Mar 9, 2026', minutes: 18 },
  { patient: 'Priya Tan', type: 'Dictation', date: 'Mar 6, 2026', minutes: 4 },
]

export const entry: GalleryEntry = {
  name: 'Table',
  group: 'Data',
  examples: {
    Default: () => <Example caption="Sessions of this week" />,
    'List header': () => <Example variant="list" />,
    Compact: () => <Example size="sm" />,
    // Two cells with bars of different widths stand in for a row. There is no header, as Example
    // is not used here.
    Loading: () => (
      <Table.Root>
        <Table.Body>
          <Table.Row>
            <Table.Cell>
              <Table.LoadingBar className="w-32" />
            </Table.Cell>
            <Table.Cell>
              <Table.LoadingBar className="w-20" />
            </Table.Cell>
          </Table.Row>
        </Table.Body>
      </Table.Root>
    ),
  },
}

type ExampleProps = {
  size?: 'sm'
  /**
   * Read from the header's own props, so a variant added or renamed there is accepted here without
   * an edit.
   */
  variant?: ComponentProps<typeof Table.Header>['variant']
  caption?: string
}

/**
 * Without a caption no caption element is rendered. Index 1, the row of Jonas Meyer, gets both the
 * selected state and a ticked checkbox from the same test, so the two agree at first; the other
 * rows get undefined, which leaves data-state off. Minutes are right-aligned in head and cell,
 * with digits of equal width so they line up.
 */
function Example({ size, variant, caption }: ExampleProps) {
  return (
    <Table.Root size={size}>
      {caption && <Table.Caption>{caption}</Table.Caption>}
      <Table.Header variant={variant}>
        <Table.Row>
          <Table.Head>
            <Checkbox aria-label="All sessions" />
          </Table.Head>
          <Table.Head>Patient</Table.Head>
          <Table.Head>Type</Table.Head>
          <Table.Head>Date</Table.Head>
          <Table.Head className="text-right">Minutes</Table.Head>
        </Table.Row>
      </Table.Header>
      <Table.Body>
        {sessions.map(({ patient, type, date, minutes }, index) => (
          <Table.Row key={patient} isInteractive data-state={index === 1 ? 'selected' : undefined}>
            <Table.Cell>
              <Checkbox aria-label={patient} defaultChecked={index === 1} />
            </Table.Cell>
            <Table.Cell className="font-medium">{patient}</Table.Cell>
            <Table.Cell>{type}</Table.Cell>
            <Table.Cell>{date}</Table.Cell>
            <Table.Cell className="text-right tabular-nums">{minutes}</Table.Cell>
          </Table.Row>
        ))}
      </Table.Body>
    </Table.Root>
  )
}
