import './drafts/unsent-words'

export * from './records'

// Chats: reading them, changing them, and the copies in the lists.
export { type ChatFeedback, type ChatFileAddress } from './chats/api'

export { useDeleteChat, useDownloadChatFile, useRenameChat, useSendChatFeedback } from './chats/change-chats'
export { forgetChat } from './chats/create-chat'
export { patientAtChatAddress } from './chats/cached-chats'
export { chatQueries } from './chats/queries'
export { useTrackChatOpened } from './chats/track-chat-opened'
export {
  useChat,
  useChatList,
  useChatPatientsInfiniteList,
  useInfiniteChatList,
  useKnownChat,
} from './chats/use-chats'

// Turns: a message and its answer while it is being written.

export { CHAT_ERROR_CODE } from './stream/chat-errors'
export { chatErrorText, endingText, messageTooLongText } from './stream/error-texts'
export { answerOfMessage, type Answer } from './turn/answer'
export { type ChatTurn, type SavedFile } from './turn/chat-turn'
export { getContinueMode } from './turn/modes'
export {
  closedEntries,
  firstNodeStart,
  hasRunHeader,
  messageEnding,
  nodeStatus,
  type RunView,
} from './turn/run-view'
export { isOpenNarration, isTimelineNode, openNarrationText, type Timeline } from './turn/timeline'

export { useChatStream, type ChatStream } from './turn/use-chat-stream'
export { useFilesReadFollowUp } from './turn/use-files-read-follow-up'
export { useOngoingTurn, type OngoingTurn } from './turn/use-ongoing-turn'

// Drafts and hand-offs: what is written and not yet sent.
export {
  composerLength,
  getComposerText,
  hasMention,
  joinDocuments,
  MENTION,
  textToComposerDoc,
  type ComposerDocument,
} from './drafts/composer-document'
export { useComposerModes } from './drafts/composer-modes'
export { createComposerText, type ComposerText } from './drafts/composer-text'
export { draftOf, nextDraft, type ChatPageDraft, type Draft } from './drafts/drafts'
export { takeHandoff, useHandoff } from './drafts/handoff-store'
export { homeDraft } from './drafts/home-draft'
export { useHandoffSend } from './drafts/handoff-send'
export { useOpenChatPage, type ChatOpening } from './drafts/open-chat-page'
export { useDraft } from './drafts/use-draft'

// Citations: from the markers of an answer to its sources.
export { consultedWebPages, mergeCitedSources, sourceKey, type CitedSource } from './citations/cited-sources'
export { hideTrailingPartialMarker } from './citations/markers'
export { CITATION_SEPARATOR, CITATION_SIGN, citedPlaces } from './citations/citation-sign'
export { ensureTerminalPunctuation } from './citations/cut-short'
export { narrationOffsets } from './citations/narration-offsets'
export {
  consultedRecordSources,
  findRecordSource,
  sourceDisplayLabel,
  type CitationSource,
} from './citations/record-sources'
export { ANSWER_TEXT_KEY, resolveCitations } from './citations/resolve-citations'
export { groupRecordSources, pageRanges, type RecordSourceGroup } from './citations/source-groups'
export { stripCitationMarkers, stripNarrationMarkers } from './citations/strip-markers'

// Attachments: the files of a message that is being written.
export {
  sendHoldOf,
  toFinishedAttachments,
  type ChatAttachmentItem,
  type SendHold,
} from './attachments/attachment-item'
export { getAttachLimitsHint, useAttachmentLimits } from './attachments/attachment-limits'

export { useChatAttachments } from './attachments/use-chat-attachments'

// Blocks: what an answer shows besides its text.
export { type BlockLabel, type BlockProps, type BlockRow, type BlockType } from './blocks/catalog'
export { blockComponentOf, fileCardIds, readBlock } from './blocks/read-block'
