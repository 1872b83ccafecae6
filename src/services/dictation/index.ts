export {
  DICTIONARY_MAX_WORDS,
  dictionaryWordSchema,
  isSameWord,
  useChangeDictateDictionary,
  useDictateDictionary,
} from './dictionary'
export { getDictateHotkeys, useDictateStatus } from './dictate-status'
