import { expect, test } from 'vitest'
import { importProblem } from './import-directions.js'

const visits = 'src/services/visits/refresh.ts'
const visitPage = 'src/routes/_private/visits/$visitId/page.tsx'
const extensionWorker = 'extension/src/background/service-worker.ts'

test.each([
  [visits, './records'],
  [visits, '@/services/users'],
  [visits, '@/services/users/records'],
  [visits, '@desktop/bridge'],
  [visits, 'zod'],
  ['src/services/visits/refresh.test.ts', '@/services/users/user-fixture'],
  ['src/components/kit/forms/select.tsx', '../actions/button'],
  [visitPage, '../-components/visit-row'],
  ['src/main.tsx', '@/routes/-components/screen'],
  [extensionWorker, '../shared/config'],
  [extensionWorker, '@/services/browser-extension/messages'],
])('%s may import %s', (from, specifier) => {
  expect(importProblem(from, specifier)).toBeUndefined()
})

test.each([
  [visits, '../users/api', 'Write "@/…"'],
  [visits, '../../../desktop/shared/bridge', 'Write "@/…"'],
  [visits, '@/services/users/api', 'index.ts'],
  [visits, '@/services/users/user-fixture', 'index.ts'],
  [visits, '@/components/kit/actions/button', 'register a callback'],
  ['src/utils/texts.ts', '@/i18n', 'as an argument'],
  ['src/components/kit/forms/select.tsx', '@/services/users', 'as properties'],
  [visitPage, '@/services/visits/queries', 'index.ts'],
  [visitPage, '../../patients/-components/patient-row', 'another page'],
  [visitPage, '@/routes/_private/patients/-components/patient-row', 'another page'],
  [extensionWorker, '../../../src/services/browser-extension/messages', 'Write "@/…"'],
  [extensionWorker, '@/services/visits', 'shares only'],
])('%s may not import %s', (from, specifier, advice) => {
  expect(importProblem(from, specifier)).toContain(advice)
})
