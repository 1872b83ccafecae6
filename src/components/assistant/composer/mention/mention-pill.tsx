import { NodeViewWrapper, type ReactNodeViewProps } from '@tiptap/react'
import { Icons } from '@/components/kit/foundations/icons'

export const MentionPill = ({ label }: { label: string }) => (
  <span
    data-slot="mention-pill"
    contentEditable={false}
    className="ph-no-capture inline-flex max-w-full items-center gap-1 rounded-sm bg-brand-background-subtle px-1 align-baseline font-medium text-brand-foreground-subtle"
  >
    <Icons.User aria-hidden className="size-3 shrink-0" />
    <span className="truncate">{label}</span>
  </span>
)

/** Draws the patient of a message within its text. */
export const MentionNodeView = ({ node }: ReactNodeViewProps) => (
  <NodeViewWrapper as="span" className="inline">
    <MentionPill label={String(node.attrs.label ?? '')} />
  </NodeViewWrapper>
)
