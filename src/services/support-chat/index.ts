export { openSupportChat, openSupportChatWithMessage, isSupportChatEnabled } from './messenger'
export { useSupportChatIdentity } from './identity'
