export {
  DICTIONARY_MAX_WORDS,
  dictionaryWordSchema,
  isSameWord,
  useChangeDictateDictionary,
  useDictateDictionary,
} from './dictionary'
export { useDictateStatus } from './dictate-status'
export { createAudioLevelSender } from './audio-level-sender'
export { useDictations } from './use-dictations'
