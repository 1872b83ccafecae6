export {
  openSupportChat,
  openSupportChatWithMessage,
  openSupportUrl,
  isSupportChatEnabled,
} from './messenger'
export { useSupportChatIdentity } from './identity'
