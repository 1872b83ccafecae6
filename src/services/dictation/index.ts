export {
  DICTIONARY_MAX_WORDS,
  dictionaryWordSchema,
  isSameWord,
  useChangeDictateDictionary,
  useDictateDictionary,
} from './dictionary'
export { useDictateStatus } from './dictate-status'
