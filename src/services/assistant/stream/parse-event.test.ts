import { expect, test } from 'vitest'
import { parseChatStreamEvent } from './parse-event'

const parse = (event: string | null, data: unknown) =>
  parseChatStreamEvent({ event, data: typeof data === 'string' ? data : JSON.stringify(data) })

const SOURCE = {
  id: 's1',
  kind: 'session',
  document_id: '',
  session_id: 4,
  label: 'Session',
  date: null,
  page_start: null,
  page_end: null,
}
const web = (url: string) => ({ url, domain: 'a.example', title: null, cited: true, curated: false })

test.each([
  [null, { token: 'Hi' }, { type: 'token', data: { token: 'Hi', seq: 0 } }],
  ['handoff', { message_id: 3 }, null],
  ['token', { token: 'Hi' }, null],
  [
    'step',
    {
      phase: 'end',
      node_id: 'n',
      seq: 2,
      status: 'ok',
      display_text: 'Read',
      result_preview: { type: 'files', files: [{ name: 'a.pdf', mime_type: 'application/pdf' }] },
    },
    {
      type: 'step',
      data: {
        phase: 'end',
        nodeId: 'n',
        seq: 2,
        status: 'ok',
        displayText: 'Read',
        summary: null,
        durationMs: null,
        resultPreview: { type: 'files', files: [{ name: 'a.pdf', mime_type: 'application/pdf' }] },
      },
    },
  ],
  [
    'ui',
    { id: 'b', block: { type: 'Chart', props: { x_key: 'day' } }, catalog_version: '1' },
    { type: 'ui', data: { id: 'b', block: { type: 'Chart', props: { x_key: 'day' } }, catalogVersion: '1' } },
  ],
  [
    'sources',
    { sources: [SOURCE], none: false, dropped: 0, web: [web('ftp://a.example'), web('https://a.example')] },
    {
      type: 'sources',
      data: {
        sources: [
          {
            id: 's1',
            kind: 'session',
            documentId: null,
            sessionId: 4,
            label: 'Session',
            date: null,
            pageStart: null,
            pageEnd: null,
          },
        ],
        none: false,
        dropped: 0,
        web: [web('https://a.example')],
      },
    },
  ],
])('the event %s with %j reads as %j', (event, data, expected) => {
  expect(parse(event, data)).toEqual(expected)
})

test.each([
  [null, 'no JSON', /^\(root\): /],
  ['done', { finish_reason: 'complete' }, /^usage: /],
  ['title', { title: '  ' }, /^title: /],
  ['ui', { id: 'b', block: { type: 'Chart', props: {} } }, /^catalogVersion: /],
  [
    'suggested_actions',
    { actions: [{ kind: 'share_drive_files', label: 'Share', file_ids: ['a'], query: 'b' }] },
    /^actions: /,
  ],
  ['sources', { sources: [{ ...SOURCE, label: 7 }], none: false, dropped: 0 }, /^sources\.0\.label: /],
])('the event %s with %j is refused', (event, data, issue) => {
  expect(parse(event, data)).toEqual({ type: 'invalid', event, issues: [expect.stringMatching(issue)] })
})
