import { env } from '@/config/environment/env'

export const TEMPLATE_NAME_MAX_LENGTH = 255
export const TEMPLATE_DESCRIPTION_MAX_LENGTH = 1_000
export const SECTION_INSTRUCTIONS_MAX_LENGTH = 50_000
export const NOTE_TEMPLATE_MAX_SECTIONS = env.NOTE_TEMPLATE_MAX_SECTIONS

// What a template can be drafted from.

export const TEMPLATE_SOURCE_TEXT_MAX_LENGTH = 50_000
export const TEMPLATE_SOURCE_FILE_MAX_BYTES = 10 * 1024 * 1024

export const TEMPLATE_SOURCE_ACCEPT = {
  'application/pdf': ['.pdf'],
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document': ['.docx'],
  'text/markdown': ['.md'],
  'text/plain': ['.md', '.txt'],
}
