/*
 * Shows the composer with attachments and a hint, with an alert, and in a single row. The examples
 * differ only in the props they hand to the local `Example`, which supplies the same text area and
 * footer buttons to them all. Nothing is sent or attached, as the buttons have no handlers.
 */
import type { ComponentProps } from 'react'
import { Composer } from '../../text/composer'
import { IconButton } from '../../actions/icon-button'
import { Icons } from '../../foundations/icons'
import { TextArea } from '../../text/text-area'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'Composer',
  group: 'Text',
  examples: {
    'With attachments and a hint': () => (
      <Example
        label="Message"
        isCompactOnMobile
        attachments={
          <span className="flex items-center gap-1.5 rounded-md border border-base-border px-2 py-1 text-xs">
            <Icons.FileText /> lab-results.pdf
          </span>
        }
        hint="Check what matters before you act on it."
      />
    ),
    'With an alert': () => <Example label="Message that failed" alert="The message was not sent." />,
    'In one row': () => <Example label="Short question" isInline />,
  },
}

/**
 * `label` is taken out to name the text area, and the rest goes to the composer. The spread
 * follows the two footer props, so an example that passes its own footer would replace the default
 * one.
 */
function Example({ label, ...props }: ComponentProps<typeof Composer> & { label: string }) {
  return (
    <div className="max-w-xl">
      <Composer
        footerStart={<IconButton size="sm" icon={<Icons.Paperclip />} aria-label="Attach a file" />}
        footerEnd={<IconButton size="sm" variant="primary" icon={<Icons.ArrowUp />} aria-label="Send" />}
        {...props}
      >
        <TextArea
          aria-label={label}
          variant="bare"
          size="sm"
          rows={1}
          placeholder="Ask about a patient or a session"
        />
      </Composer>
    </div>
  )
}
