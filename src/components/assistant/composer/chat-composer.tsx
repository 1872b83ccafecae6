import { lazy, Suspense } from 'react'
import { afterFirstPaint } from '@/utils/after-first-paint'
import { ComposerPlaceholder } from './composer-placeholder'
import type { ChatComposerProps } from './composer-props'

/**
 * The message box of the assistant. It owns no chat: the screen decides what sending means, and tells whether it was
 * accepted. A refused message returns into the box by itself.
 *
 *   const limits = useAttachmentLimits()
 *   const attachments = useChatAttachments({ draftKey, filesPerMessage: limits.filesPerMessage, getChatId, … })
 *   const { depth, setDepth } = useDepthMode()
 *   const { evidence, setEvidence } = useEvidenceMode()
 *
 *   <ChatComposer
 *     placeholder={t('chat.placeholderGeneral')}
 *     canMention
 *     isStreaming={isStreaming}
 *     onStop={stop}
 *     onSend={async (text, patientId, depth, textWithMention) => ({ accepted: true })}
 *     depth={depth} onDepthChange={setDepth}
 *     evidence={evidence} onEvidenceChange={setEvidence}
 *     attachHint={getAttachLimitsHint(limits)}
 *     isAttachDisabled={attachments.isFull}
 *     onAttach={(files) => void attachments.attach(files, { source: 'upload' })}
 *     attachments={<ComposerAttachments {...attachments} onRemove={attachments.remove} onRetry={attachments.retry} />}
 *     notice={attachments.refusedLimit !== null && <FilesPerMessageLimitBanner limit={attachments.refusedLimit} />}
 *     sendHold={sendHoldOf(attachments.items)}
 *   />
 *
 * The home page, which uploads nothing, shows its files with `toFinishedAttachments(files)`. Another chat needs a
 * fresh composer: give it a `key`.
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
