import { useEditorState, type Editor } from '@tiptap/react'
import { Toolbar } from 'radix-ui'
import type { ReactNode } from 'react'
import { t } from '@/i18n'
import { richTextCommands } from './rich-text-commands'
import { RichTextLinkButton } from './rich-text-link-button'
import { RichTextToolbarButton } from './rich-text-toolbar-button'

/** One tab stop; the arrow keys move between its buttons. */
export function RichTextToolbar({ editor }: { editor: Editor }) {
  const activeCommands = useEditorState({
    editor,
    selector: ({ editor }) =>
      richTextCommands.flat().flatMap(({ label, isActive }) => (isActive(editor) ? [label] : [])),
  })
  return (
    <Toolbar.Root
      data-slot="rich-text-editor-toolbar"
      aria-label={t('visitDetail.richTextEditor.toolbar.name')}
      className="overflow-hidden border-b border-base-border max-md:overflow-x-auto"
    >
      {/* A pixel to the left, so that the divider of the first group in each line is cut off. */}
      <div className="-ml-px flex flex-wrap gap-y-1 py-1.5 max-md:w-max max-md:flex-nowrap">
        {richTextCommands.map((group) => (
          <ToolbarGroup key={group[0].label}>
            {group.map(({ label, icon: Icon, run }) => (
              <RichTextToolbarButton
                key={label}
                icon={<Icon />}
                label={t(`visitDetail.richTextEditor.toolbar.${label}`)}
                isActive={activeCommands.includes(label)}
                onClick={() => run(editor)}
              />
            ))}
          </ToolbarGroup>
        ))}
        <ToolbarGroup>
          <RichTextLinkButton editor={editor} />
        </ToolbarGroup>
      </div>
    </Toolbar.Root>
  )
}

function ToolbarGroup({ children }: { children: ReactNode }) {
  return <div className="flex gap-0.5 border-l border-base-border px-1.5">{children}</div>
}
