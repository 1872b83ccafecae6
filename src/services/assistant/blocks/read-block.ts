import type { InputPreview } from '../messages/run-steps'
import type { UiBlockEntry } from '../messages/ui-block'
import { blockSchema, GENERATIVE_UI_CATALOG_VERSION, type Block } from './catalog'

/** The block as it can be drawn; undefined for one that these screens don't know. */
export function readBlock({ block, catalogVersion }: UiBlockEntry): Block | undefined {
  return catalogVersion === GENERATIVE_UI_CATALOG_VERSION ? blockSchema.safeParse(block).data : undefined
}

/** What a step is about to draw, as its preview says. */
export function blockComponentOf({ inputPreview }: { inputPreview: InputPreview | null }) {
  if (inputPreview?.type !== 'fields') return undefined
  return inputPreview.items.find(({ label }) => label === 'Component')?.value
}

/** The files that have a card of their own among the blocks. */
export const fileCardIds = (entries: readonly UiBlockEntry[]): Set<string> =>
  new Set(
    entries.flatMap(({ block: { type, props } }) =>
      type === 'FileCard' && typeof props['file_id'] === 'string' ? [props['file_id']] : [],
    ),
  )
