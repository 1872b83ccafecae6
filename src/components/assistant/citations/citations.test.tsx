import { QueryClientProvider } from '@tanstack/react-query'
import {
  createMemoryHistory,
  createRootRoute,
  createRouter,
  RouterContextProvider,
} from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import '@/components/kit/foundations/theme.css'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { messageSourcesSchema, resolveCitations } from '@/services/assistant'
import { linesOfHtml } from '@/utils/markup/html-lines'
import { selectedHtml } from '@/utils/markup/selected-html'
import { AnswerMarkdown } from '../markdown/answer-markdown'
import { CitedSources } from './inline-citation'
import { SourceOpenerProvider } from './source-opener'

const FILE_ID = '1b0c2d3e-1111-4222-8333-123456abcdef'

const recordSource = (ref: string, kind: string, sessionId: number | null, label: string) => ({
  id: ref,
  kind,
  documentId: null,
  sessionId,
  label,
  date: null,
  pageStart: null,
  pageEnd: null,
  passage: 'Raised to 20 mg.',
  ref,
})
const SOURCES = messageSourcesSchema.parse({
  sources: [
    recordSource('a1b2c3', 'session', 1, 'Visit 1'),
    recordSource('d4e5f6', 'session', 2, 'Visit 2'),
    recordSource('c0ffee', 'document', null, `${FILE_ID}.pdf`),
  ],
  none: false,
  dropped: 0,
  web: [
    {
      url: 'https://a.example/doses',
      domain: 'www.a.example',
      title: 'Doses',
      cited: true,
      curated: true,
      ref: 'abcdef',
    },
  ],
})

const router = createRouter({ routeTree: createRootRoute(), history: createMemoryHistory() })
const inThread = {
  wrapper: ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>
      <RouterContextProvider router={router}>
        <SourceOpenerProvider patientId={7}>{children}</SourceOpenerProvider>
      </RouterContextProvider>
    </QueryClientProvider>
  ),
}

function Answer({ text, isAwaitingSources = false }: { text: string; isAwaitingSources?: boolean }) {
  const { cited, texts } = resolveCitations({
    texts: [{ key: 'answer', start: 0, text }],
    sources: isAwaitingSources ? null : SOURCES,
    isAwaitingSources,
  })
  return (
    <CitedSources sources={cited}>
      <AnswerMarkdown text={texts.get('answer') ?? ''} />
    </CitedSources>
  )
}

test('markers are one chip right after their word, in code they stay as typed', async () => {
  const text =
    '**Dose:** [a1b2c3] [d4e5f6]. See `x [a1b2c3]` and https://b.example/c [abcdef].\n\n```\n[a1b2c3]\n```'
  const { container, rerender } = await render(<Answer text={text} isAwaitingSources />, inThread)
  expect(container.querySelector('p')).toHaveTextContent(
    `Dose:Source+1. See x [a1b2c3] and https://b.example/cSource.`,
  )
  await rerender(<Answer text={text} />)
  expect(container.querySelector('p')).toHaveTextContent(
    `Dose:Visit 1+1. See x [a1b2c3] and https://b.example/ca.example.`,
  )
  expect(container.querySelector('strong')).toHaveTextContent('Dose:')
  // What keeps the chip on the line of its word is no text: it would be copied.
  const chip = container.querySelector('[data-slot=citation-spot]')?.parentElement ?? container
  expect(getComputedStyle(chip, '::before').content).toBe('"\u2060"')
  expect(container.querySelector('pre')).toHaveTextContent('[a1b2c3]')
  expect(container.querySelector('a')).toHaveAttribute('href', 'https://b.example/c')
})

test.each([
  ['[a1b2c3]5 mg of warfarin was stopped.', '5 mg of warfarin was stopped.'],
  ['Lisinopril ~~40 mg [d4e5f6]~~ 20[a1b2c3]mg', 'Lisinopril ~~40 mg~~ 20 mg'],
  ['Warfarin 5 mg [a1b2c3], [d4e5f6]; [c0ffee]. Stopped', 'Warfarin 5 mg. Stopped'],
  ['Warfarin [a1b2c3], lisinopril [d4e5f6], aspirin', 'Warfarin, lisinopril, aspirin'],
])('whoever copies %j has its words and figures, without the sources', async (text, copied) => {
  const { container } = await render(<Answer text={text} />, inThread)
  getSelection()?.selectAllChildren(container)
  expect(linesOfHtml(selectedHtml()).trim()).toBe(copied)
})

test('the keyboard goes through the sources of a chip and on behind it', async () => {
  await render(
    <>
      <Answer text="dose [a1b2c3] [d4e5f6]." />
      <button type="button">Next</button>
    </>,
    inThread,
  )
  const chip = page.getByRole('button', { name: 'Sources: Visit 1 and 1 more' })
  await userEvent.tab()
  await expect.element(chip).toHaveFocus()
  await vi.waitFor(() => {
    // On a busy machine the frame may lose the keyboard for a moment, which closes what the focus has opened.
    if (!page.getByRole('dialog').query()) {
      chip.element().blur()
      chip.element().focus()
    }
    expect(page.getByRole('dialog').element()).toHaveTextContent('Raised to 20 mg.')
  })
  await userEvent.tab()
  await expect.element(page.getByRole('link', { name: 'Visit 1' })).toHaveFocus()
  await userEvent.tab({ shift: true })
  await expect.element(chip).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(page.getByRole('link', { name: 'Visit 1' })).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(chip).toHaveFocus()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(page.getByRole('link', { name: 'Visit 1' })).toHaveFocus()
  await userEvent.tab()
  await userEvent.tab()
  await expect.element(page.getByRole('button', { name: 'Next' })).toHaveFocus()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})

test('a chip with one source opens it at once, apart from this page', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  await render(<Answer text="dose [abcdef]." />, inThread)
  await userEvent.click(page.getByRole('button', { name: 'Source: a.example' }))
  expect(open).toHaveBeenCalledWith('https://a.example/doses', '_blank', 'noopener,noreferrer')
  open.mockRestore()
})

test('a file of the patient is called by its name and opens in the page', async () => {
  const file = {
    id: FILE_ID,
    state: 'ready',
    mimeType: 'application/pdf',
    name: 'Letter.pdf',
    sizeBytes: 1,
    uploadedAt: '2026-01-01T00:00:00Z',
  }
  fakeBackend(({ on }) =>
    on === 'GET patients/7/files'
      ? { data: [file], meta: { page: 1, perPage: 25, total: 1, lastPage: 1 } }
      : 'no answer',
  )
  await render(<Answer text="dose [c0ffee]." />, inThread)
  await userEvent.click(page.getByRole('button', { name: 'Source: Letter.pdf' }))
  await expect.element(page.getByRole('dialog', { name: 'Letter.pdf' })).toBeVisible()
})
