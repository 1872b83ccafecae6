/*
 * Shows the pager in the middle of a range, on its last page, while loading and in compact form.
 * Example holds the current page and derives the page count from the item total.
 */
import { useState } from 'react'
import { Pagination } from '../../data/pagination'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'Pagination',
  group: 'Data',
  examples: {
    'Ten pages': () => <Example firstPage={5} totalItems={194} />,
    'Last page': () => <Example firstPage={3} totalItems={45} />,
    Loading: () => <Example firstPage={1} totalItems={45} isLoading />,
    Compact: () => <Example firstPage={2} totalItems={45} compact />,
  },
}

/**
 * Rounding up gives a partly filled page its own number: 194 items make 9.7, so 10 pages, and 45
 * make 2.25, so 3. That is why firstPage 3 is the last page there.
 */
const PAGE_SIZE = 20

type ExampleProps = { firstPage: number; totalItems: number; isLoading?: boolean; compact?: boolean }

function Example({ firstPage, totalItems, ...props }: ExampleProps) {
  const [page, setPage] = useState(firstPage)
  return (
    <Pagination
      page={page}
      onPageChange={setPage}
      pageSize={PAGE_SIZE}
      totalItems={totalItems}
      totalPages={Math.ceil(totalItems / PAGE_SIZE)}
      {...props}
    />
  )
}
