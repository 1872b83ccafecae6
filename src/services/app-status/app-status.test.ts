import { expect, test } from 'vitest'
import { apiClient } from '@/config/backend/api'
import { fakeBackend } from '@/config/testing/fake-backend'
import { queryClient } from '@/config/queries/query-client'
import { appStatusQuery } from './index'

const status = () => queryClient.getQueryState(appStatusQuery.queryKey)

test('any refused call switches to maintenance, and only once', async () => {
  fakeBackend(() => ({ status: 503, code: 'maintenance' }))
  queryClient.setQueryData(appStatusQuery.queryKey, { maintenance: false, message: 'Back at nine' })
  await apiClient.get('visits').catch(() => {})
  expect(status()).toMatchObject({
    data: { maintenance: true, message: 'Back at nine' },
    isInvalidated: true,
  })

  queryClient.setQueryData(appStatusQuery.queryKey, { maintenance: true, message: null })
  await apiClient.get('visits').catch(() => {})
  expect(status()).toMatchObject({ data: { maintenance: true, message: null }, isInvalidated: false })
})
