import { Suspense } from 'react'
import { afterFirstPaint } from '@/utils/drawing/after-first-paint'
import { loadedApart } from '@/utils/drawing/loaded-apart'
import { ComposerPlaceholder } from './composer-placeholder'
import type { ChatComposerProps } from './composer-props'

/**
 * The message box of the assistant. It owns no chat: the screen gives the text that stands in it, and decides what
 * sending means. `ConversationComposer` puts it together for a chat; another chat needs a fresh one, by its `key`.
 */
export const ChatComposer = (props: ChatComposerProps) => (
  <Suspense fallback={<ComposerPlaceholder {...placeholderOf(props)} />}>
    <surface.Apart {...props} />
  </Suspense>
)

const placeholderOf = ({ placeholder, compactPlaceholder, variant }: ChatComposerProps) => ({
  placeholder,
  compactPlaceholder,
  isCompactOnMobile: variant === 'conversation',
})

// The editing library is large, so it loads apart from the pages.
const surface = loadedApart(async () => (await import('./composer-surface')).ComposerSurface)

/** So that the first composer is there at once. */
export const preloadChatComposer = () => afterFirstPaint().then(surface.preload)
