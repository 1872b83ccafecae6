import {
  createMemoryHistory,
  createRootRoute,
  createRouter,
  RouterContextProvider,
} from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { toast } from 'sonner'
import { expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { useStartAudioFileUpload } from '@/services/audio-upload'
import { pushInAppNotification, useInAppNotificationStore } from '@/services/notifications'
import { userQueries } from '@/services/users'
import { storedUser } from '@/services/users/user-fixture'
import { useFollowWorkspace } from './follow-workspace'

const router = createRouter({ routeTree: createRootRoute(), history: createMemoryHistory() })
const wrapper = ({ children }: { children: ReactNode }) => (
  <RouterContextProvider router={router}>{inApp.wrapper({ children })}</RouterContextProvider>
)

test('whoever is removed from a clinic hears that the recording on its way there is not saved, and of no session there', async () => {
  let teamId = 1
  const upload = {
    id: 1,
    number: 1,
    status: 'uploading',
    created_at: '2031-05-04T09:30:00.000Z',
    upload_url: 'https://storage.example/1',
    piece_bytes: 9,
  }
  fakeBackend(({ on }) => {
    if (on === 'GET me') return { data: storedUser({ team_id: teamId }) }
    return on.endsWith('/audio/file') ? { data: upload } : { status: 404, code: 'not_found' }
  })
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  await queryClient.fetchQuery(userQueries.me)
  const { result } = await renderHook(
    () => {
      useFollowWorkspace()
      return useStartAudioFileUpload()
    },
    { wrapper },
  )
  const file = new File(['x'], 'Morning.wav')
  await result.current.mutateAsync({ visitId: 7, file, durationSeconds: 60, extension: 'wav' })
  expect(toast.getToasts()).toEqual([])
  const reminder = { id: 'v8', source: 'visit', visitId: 8, name: 'Helen Marsh', meetUrl: null } as const
  pushInAppNotification({ kind: 'pre-session', ...reminder, startDate: '2031-05-04T09:30:00Z', duration: 30 })

  teamId = 2
  await queryClient.fetchQuery({ ...userQueries.me, staleTime: 0 })
  await expect
    .poll(() => toast.getToasts())
    .toMatchObject([{ title: expect.stringContaining('still uploading') }])
  expect(useInAppNotificationStore.getState().notifications).toEqual([])
})
