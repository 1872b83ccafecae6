import { memo } from 'react'
import { cn } from 'tailwind-variants'
import { readBlock, type UiBlockEntry } from '@/services/assistant'
import { BlockCallout } from './block-callout'
import { BlockChart } from './block-chart'
import { BlockChecklist } from './block-checklist'
import type { BlockContext } from './block-context'
import { BlockFileCard } from './block-file-card'
import { BlockStatGroup } from './block-stat-group'
import { BlockTable } from './block-table'
import { BlockTimeline } from './block-timeline'
import { GenerativeUiFallback } from './generative-ui-fallback'

type GenerativeUiProps = BlockContext & {
  blocks: readonly UiBlockEntry[]
  /** The answer is being written. */
  isArriving?: boolean
}

/** The visuals of an answer. Remembered: while the text grows, none of them is drawn again. */
export const GenerativeUi = memo(({ blocks, isArriving = false, ...context }: GenerativeUiProps) =>
  blocks.length === 0 ? null : (
    <div data-slot="generative-ui" className="flex min-w-0 flex-col gap-3">
      {blocks.map((entry) => (
        <div key={entry.id} className={cn('min-w-0', isArriving && 'animate-rise-in')}>
          <GenerativeUiEntry entry={entry} context={context} />
        </div>
      ))}
    </div>
  ),
)

/** One block, at the place in the answer where it was made. */
export const SingleGenerativeBlock = memo(
  ({ block, ...rest }: Omit<GenerativeUiProps, 'blocks'> & { block: UiBlockEntry }) => (
    <GenerativeUi blocks={[block]} {...rest} />
  ),
)

function GenerativeUiEntry({ entry, context }: { entry: UiBlockEntry; context: BlockContext }) {
  const block = readBlock(entry)
  switch (block?.type) {
    case 'Callout':
      return <BlockCallout {...block.props} />
    case 'Chart':
      return <BlockChart {...block.props} />
    case 'Checklist':
      return <BlockChecklist {...block.props} />
    case 'FileCard':
      return <BlockFileCard {...block.props} chatId={context.chatId} />
    case 'StatGroup':
      return <BlockStatGroup {...block.props} />
    case 'Table':
      return <BlockTable {...block.props} />
    case 'Timeline':
      return <BlockTimeline {...block.props} context={context} />
    case undefined:
      return <GenerativeUiFallback />
  }
}
