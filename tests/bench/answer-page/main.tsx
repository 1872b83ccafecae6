/*
 * Plays the arrival of a long answer in the browser, without a server. `useArrival` derives from
 * the elapsed time how many charts and words are there, and `Page` hands them to the real answer
 * components or, for `?plain`, puts the text into a bare paragraph. As time and not frames is
 * counted, a slow frame is followed by more words at once.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { createRoot } from 'react-dom/client'
import { GenerativeUi } from '@/components/assistant/blocks/generative-ui'
import { CitedSources } from '@/components/assistant/citations/inline-citation'
import { AnswerMarkdown } from '@/components/assistant/markdown/answer-markdown'
import '@/components/kit/foundations/theme.css'
import { queryClient } from '@/config/queries/query-client'
import '@/i18n/signed-in-texts'
import { ANSWER_TEXT_KEY, hideTrailingPartialMarker, resolveCitations } from '@/services/assistant'
import { ANSWER_CHARTS, LONG_ANSWER } from './long-answer'

const CHART_MS = 1_000
/** 200 words a second. */
const WORD_MS = 5

/**
 * The lookbehind splits after each whitespace character and keeps it, so joining the pieces gives
 * back the exact text.
 */
const WORDS = LONG_ANSWER.split(/(?<=\s)/)
/**
 * Kept outside the components so that each render passes the same objects; new ones would look
 * like changed props at every frame.
 */
const NO_GROUPS = new Map<string, never>()
const NO_SOURCES: never[] = []

/** What has arrived so far: the charts, one after the other, then the text. */
function useArrival() {
  const [elapsedMs, setElapsedMs] = useState(0)
  useEffect(() => {
    const start = performance.now()
    let frame = requestAnimationFrame(function arrive(now) {
      // A frame's timestamp can lie before the `start` taken in the effect, which would give a
      // negative time.
      setElapsedMs(Math.max(0, now - start))
      // The thread follows what is being written.
      window.scrollTo(0, document.body.scrollHeight)
      performance.mark('frame')
      frame = requestAnimationFrame(arrive)
    })
    return () => cancelAnimationFrame(frame)
  }, [])
  const charts = Math.min(ANSWER_CHARTS.length, Math.floor(elapsedMs / CHART_MS))
  // Text starts a second after the last chart is due: with ten charts at 11,000 ms, so at 12,000
  // ms there are 200 words.
  const words = Math.max(0, Math.floor((elapsedMs - (ANSWER_CHARTS.length + 1) * CHART_MS) / WORD_MS))
  return { charts, text: WORDS.slice(0, words).join(''), isDone: words > WORDS.length }
}

function Answer({ text, charts }: { text: string; charts: number }) {
  const [blocks, setBlocks] = useState(ANSWER_CHARTS.slice(0, 0))
  // Set while rendering, which React answers by rendering again before it goes on to the children.
  // The comparison ends that loop and keeps the same array while only text arrives.
  if (blocks.length !== charts) setBlocks(ANSWER_CHARTS.slice(0, charts))
  const { texts, cited } = resolveCitations({
    texts: [{ key: ANSWER_TEXT_KEY, text: hideTrailingPartialMarker(text), start: 0 }],
    sources: null,
    isAwaitingSources: true,
  })
  return (
    <CitedSources sources={cited}>
      <GenerativeUi blocks={blocks} chatId={null} sourceGroups={NO_GROUPS} sources={NO_SOURCES} isArriving />
      <AnswerMarkdown text={texts.get(ANSWER_TEXT_KEY) ?? ''} isBeingWritten />
    </CitedSources>
  )
}

function Page({ isPlain }: { isPlain: boolean }) {
  const { charts, text, isDone } = useArrival()
  // `undefined` leaves the attribute out, whereas `false` would be written as "false" and already
  // match `main[data-done]`.
  return (
    <main data-done={isDone || undefined} className="@container mx-auto max-w-3xl p-4">
      {isPlain ? <p className="whitespace-pre-wrap">{text}</p> : <Answer text={text} charts={charts} />}
    </main>
  )
}

const root = document.getElementById('root')
if (root) {
  createRoot(root).render(
    <QueryClientProvider client={queryClient}>
      <Page isPlain={window.location.search === '?plain'} />
    </QueryClientProvider>,
  )
}
