import { useEditorState, type Editor } from '@tiptap/react'
import { Toolbar } from 'radix-ui'
import { Fragment } from 'react'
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
      className="flex flex-wrap items-center gap-1 border-b border-base-border p-1.5 max-md:flex-nowrap max-md:overflow-x-auto"
    >
      {richTextCommands.map((group) => (
        <Fragment key={group[0].label}>
          <div className="flex gap-0.5">
            {group.map(({ label, icon: Icon, run }) => (
              <RichTextToolbarButton
                key={label}
                icon={<Icon />}
                label={t(`visitDetail.richTextEditor.toolbar.${label}`)}
                isActive={activeCommands.includes(label)}
                onClick={() => run(editor)}
              />
            ))}
          </div>
          <Toolbar.Separator className="h-5 w-px shrink-0 bg-base-border" />
        </Fragment>
      ))}
      <RichTextLinkButton editor={editor} />
    </Toolbar.Root>
  )
}
