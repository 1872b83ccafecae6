/*
 * Shows the rich text editor with a formatted note and empty, where the placeholder can be seen.
 * Example keeps the HTML in state and passes each change back in.
 */
import { useState } from 'react'
import { RichTextEditor } from '../../text/rich-text-editor'
import type { GalleryEntry } from '../entries'

/**
 * Covers headings, bold, a link, a list and highlighted text, so that one example shows the
 * styling of each.
 */
const note = `<h2>Assessment</h2><p>Tension-type headache, <strong>three weeks</strong>, no red flags. See the <a href="https://example.org/headache">guideline</a>.</p><h3>Plan</h3><ul><li><p>Ibuprofen 400 mg as needed</p></li><li><p><mark>Return</mark> if the pattern changes</p></li></ul>`

export const entry: GalleryEntry = {
  name: 'RichTextEditor',
  group: 'Text',
  examples: {
    'With a note': () => <Example label="Note" htmlAtFirst={note} />,
    Empty: () => <Example label="Personal notes" htmlAtFirst="" />,
  },
}

/**
 * merge ignores the earlier text, takes the new text as it is and never reports a dispute.
 */
function Example({ label, htmlAtFirst }: { label: string; htmlAtFirst: string }) {
  const [html, setHtml] = useState(htmlAtFirst)
  return (
    <RichTextEditor
      value={html}
      onChange={setHtml}
      merge={(_before, text) => ({ text, isDisputed: false })}
      aria-label={label}
      placeholder="Write your personal notes here…"
    />
  )
}
