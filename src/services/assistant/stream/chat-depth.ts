/** How long the assistant thinks: `quick`, or `deep` with the mode "Think". */
export const CHAT_DEPTH = { deep: 'deep', quick: 'quick' } as const
export type ChatDepth = (typeof CHAT_DEPTH)[keyof typeof CHAT_DEPTH]
