import { z } from 'zod'
import { t } from './translate'

/** The message of a broken length or size limit, where a schema states none of its own. */
const validationIssueMessage: z.core.$ZodErrorMap = (issue) => {
  const isText = typeof issue.input === 'string'
  if (issue.code === 'too_big') {
    return t(isText ? 'form.errors.tooLong' : 'form.errors.tooLarge', { maximum: String(issue.maximum) })
  }
  if (issue.code === 'too_small') {
    if (isText && issue.minimum === 1) return t('form.errors.empty')
    return t(isText ? 'form.errors.tooShort' : 'form.errors.tooSmall', { minimum: String(issue.minimum) })
  }
  return undefined
}

z.config({ customError: validationIssueMessage })
