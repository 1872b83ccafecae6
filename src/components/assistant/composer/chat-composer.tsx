import { lazy, Suspense } from 'react'
import { afterFirstPaint } from '@/utils/after-first-paint'
import { ComposerPlaceholder } from './composer-placeholder'
import type { ChatComposerProps } from './composer-props'

/**
 * The message box of the assistant. It owns no chat: the screen gives the text that stands in it, and decides what
 * sending means. `ConversationComposer` puts it together for a chat; another chat needs a fresh one, by its `key`.
 */
export const ChatComposer = (props: ChatComposerProps) => (
  <Suspense fallback={<ComposerPlaceholder {...placeholderOf(props)} />}>
    <Surface {...props} />
  </Suspense>
)

const placeholderOf = ({ placeholder, compactPlaceholder, variant }: ChatComposerProps) => ({
  placeholder,
  compactPlaceholder,
  isCompactOnMobile: variant === 'conversation',
})

const loadSurface = () => import('./composer-surface')

// The editing library is large, so it loads apart from the pages.
const Surface = lazy(async () => ({ default: (await loadSurface()).ComposerSurface }))

/** So that the first composer is there at once. */
export async function preloadChatComposer() {
  await afterFirstPaint()
  await loadSurface().catch(() => {})
}
