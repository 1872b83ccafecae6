import { answerQuestions } from '@/utils/ask-worker'
import { readWorkbook } from './read-workbook'

answerQuestions(readWorkbook)
