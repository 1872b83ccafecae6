/*
 * Checks in a real browser that the table's container switches between clipping and scrolling as
 * the table fits or not.
 */
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import '../foundations/theme.css'
import { Table } from './table'

/**
 * The forty rows are taller than `main`, which is the box that scrolls here in place of the
 * window.
 */
const LongTable = ({ className }: { className?: string }) => (
  <main className="h-80 overflow-y-auto">
    <Table.Root className={className}>
      <Table.Header isSticky>
        <Table.Row>
          <Table.Head>Patient</Table.Head>
        </Table.Row>
      </Table.Header>
      <Table.Body>
        {Array.from({ length: 40 }, (_, index) => (
          <Table.Row key={index}>
            <Table.Cell>Patient {index}</Table.Cell>
          </Table.Row>
        ))}
      </Table.Body>
    </Table.Root>
  </main>
)

test('the header of a long table stays in sight while the page scrolls, and a wide one scrolls sideways', async () => {
  const { rerender } = await render(<LongTable />)
  const main = page.getByRole('main').element()
  const header = document.querySelector('th')!
  const container = document.querySelector('[data-slot=table-container]')!
  // The mark for a fitting table comes from a resize observer after layout, so the style has to be
  // waited for.
  await vi.waitFor(() => expect(getComputedStyle(container).overflowX).toBe('clip'))
  main.scrollTop = 600
  expect(header.getBoundingClientRect().top).toBe(main.getBoundingClientRect().top)

  // The table is now wider than its container, so the mark goes and sideways scrolling returns.
  await rerender(<LongTable className="min-w-[200rem]" />)
  await vi.waitFor(() => expect(getComputedStyle(container).overflowX).toBe('auto'))
})
