import { ErrorCode } from 'react-dropzone'
import { apiErrorCode } from '@/config/backend/api-error-code'
import type { TextKey } from '@/i18n'

/** What the backend or the drop zone calls the trouble with an example. */
const SOURCE_ERRORS = {
  sorvanta_account_not_linked: 'noteTemplates.source.errors.sorvantaNotLinked',
  sorvanta_custom_mode_not_found: 'noteTemplates.source.errors.sorvantaModeGone',
  sorvanta_custom_modes_unavailable: 'noteTemplates.source.errors.sorvantaUnavailable',
  file_not_readable: 'noteTemplates.source.errors.fileNotReadable',
  source_too_long: 'noteTemplates.source.errors.sourceTooLong',
  template_not_recognised: 'noteTemplates.source.errors.templateNotRecognised',
  [ErrorCode.FileInvalidType]: 'noteTemplates.source.errors.fileInvalidType',
  [ErrorCode.FileTooLarge]: 'noteTemplates.source.errors.fileTooLarge',
} satisfies Record<string, TextKey>

const MODES_ERRORS = {
  sorvanta_account_not_linked: 'noteTemplates.source.sorvanta.errors.notLinked',
  sorvanta_custom_modes_unavailable: 'noteTemplates.source.sorvanta.errors.unavailable',
} satisfies Record<string, TextKey>

const lookUp = (table: Record<string, TextKey>, code: string | null | undefined, otherwise: TextKey) =>
  (code != null && Object.hasOwn(table, code) && table[code]) || otherwise

export const sourceErrorText = (code: string | null | undefined) =>
  lookUp(SOURCE_ERRORS, code, 'noteTemplates.source.errors.generic')

export const modesErrorText = (error: unknown) =>
  lookUp(MODES_ERRORS, apiErrorCode(error), 'noteTemplates.source.sorvanta.errors.generic')
