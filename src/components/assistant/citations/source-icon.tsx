/*
 * Picks and draws the icon that stands for a cited source. The choice goes by the type of the
 * source first: a connector file takes the icon of its connector, a web page one of two icons, and
 * a patient's record one that depends on the kind of its group. The stack thins a list down to one
 * source for each kind and draws those through the same single icon. The drawings are hidden from
 * screen readers, so the text beside them has to name the source.
 */
import { tv } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { SOURCE_GROUP_KIND, type CitedSource } from '@/services/assistant'
import { CONNECTOR_ICONS } from './connector-icons'

type IconName = keyof typeof Icons

const KIND_ICONS = new Map<string, IconName>([
  [SOURCE_GROUP_KIND.attachment, 'Paperclip'],
  [SOURCE_GROUP_KIND.chart, 'Stethoscope'],
  [SOURCE_GROUP_KIND.dataFile, 'FileSpreadsheet'],
  [SOURCE_GROUP_KIND.session, 'AudioLines'],
])

const iconVariants = tv({
  base: 'shrink-0 text-base-foreground-placeholder',
  variants: { size: { sm: 'size-3', md: 'size-4' } },
  defaultVariants: { size: 'md' },
})

type SourceIconProps = {
  source: CitedSource
  size?: 'sm' | 'md'
  /** Within text: a page shows as a link. */
  isInline?: boolean
}

export function SourceIcon({ source, size, isInline = false }: SourceIconProps) {
  const Drawing = Icons[iconOf(source, isInline)]
  return <Drawing aria-hidden className={iconVariants({ size })} />
}

function iconOf(source: CitedSource, isInline: boolean): IconName {
  if (source.type === 'connector') return CONNECTOR_ICONS[source.file.connector]
  if (source.type === 'web') return isInline ? 'Link' : 'Globe'
  // A kind that is not in the map, such as "document", gets the plain file icon.
  return KIND_ICONS.get(source.group.kind) ?? 'FileText'
}

/** One icon for each kind of source, each over the edge of the one before it. */
export function SourceIconStack({ sources }: { sources: readonly CitedSource[] }) {
  const firstOfKind = new Map<string, CitedSource>()
  for (const source of sources) {
    // Records are told apart by the kind of their group, while web pages count as one kind
    // together and so do connector files. Two web pages, a chart and a session give three icons.
    const kind = source.type === 'patient' ? source.group.kind : source.type
    // A Map keeps the order of insertion, so the icons follow the order in which the kinds first
    // appear.
    if (!firstOfKind.has(kind)) firstOfKind.set(kind, source)
  }
  return (
    <span aria-hidden className="flex shrink-0 -space-x-2">
      {Array.from(firstOfKind, ([kind, source]) => (
        <span
          key={kind}
          className="grid size-6 place-items-center rounded-full border border-base-border bg-base-background"
        >
          <SourceIcon source={source} />
        </span>
      ))}
    </span>
  )
}
