import { useEditorState, type Editor } from '@tiptap/react'
import { useId, useState } from 'react'
import { t } from '@/i18n'
import { IconButton } from '../actions/icon-button'
import { Icons } from '../foundations/icons'
import { FormError } from '../forms/form-error'
import { Input } from '../forms/input'
import { Popover } from '../overlays/popover'
import { setLinkAddress } from './rich-text-link'
import { RichTextToolbarButton } from './rich-text-toolbar-button'

/** Asks for the address in a panel of its own: the desktop application's windows have no system prompt. */
export function RichTextLinkButton({ editor }: { editor: Editor }) {
  const [isOpen, setIsOpen] = useState(false)
  const isActive = useEditorState({ editor, selector: ({ editor }) => editor.isActive('link') })
  const label = t('visitDetail.richTextEditor.toolbar.link')
  return (
    <Popover.Root open={isOpen} onOpenChange={setIsOpen}>
      <Popover.Trigger asChild>
        <RichTextToolbarButton icon={<Icons.Link />} label={label} isActive={isActive} />
      </Popover.Trigger>
      <Popover.Content
        align="end"
        aria-label={label}
        className="w-80 p-2"
        onCloseAutoFocus={(event) => {
          event.preventDefault()
          if (document.activeElement === document.body) editor.commands.focus()
        }}
      >
        <LinkAddressField editor={editor} onDone={() => setIsOpen(false)} />
      </Popover.Content>
    </Popover.Root>
  )
}

function LinkAddressField({ editor, onDone }: { editor: Editor; onDone: () => void }) {
  const [address, setAddress] = useState(() => String(editor.getAttributes('link').href ?? ''))
  const [isRefused, setIsRefused] = useState(false)
  const errorId = useId()

  const submit = () => {
    if (setLinkAddress(editor, address.trim())) onDone()
    else setIsRefused(true)
  }

  return (
    <>
      <Input
        size="sm"
        type="url"
        aria-label={t('visitDetail.richTextEditor.toolbar.linkPlaceholder')}
        placeholder={t('visitDetail.richTextEditor.toolbar.linkPlaceholder')}
        aria-invalid={isRefused}
        aria-describedby={errorId}
        value={address}
        onChange={(event) => {
          setAddress(event.target.value)
          setIsRefused(false)
        }}
        onKeyDown={(event) => {
          if (event.key === 'Enter') submit()
        }}
        right={
          <IconButton
            size="xs"
            icon={<Icons.Check />}
            aria-label={t('visitDetail.richTextEditor.toolbar.link')}
            onClick={submit}
          />
        }
      />
      <FormError
        id={errorId}
        role="alert"
        className="px-1 pt-1.5"
        errorMessage={isRefused ? t('form.errors.invalidField', { field: 'URL' }) : undefined}
      />
    </>
  )
}
