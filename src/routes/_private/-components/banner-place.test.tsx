import {
  createMemoryHistory,
  createRootRoute,
  createRoute,
  createRouter,
  RouterProvider,
} from '@tanstack/react-router'
import { useState } from 'react'
import { afterEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { queryClient } from '@/config/queries/query-client'
import { writeLocal } from '@/utils/storage/local-storage'
import { BannerPlace } from './banner-place'

function LateNews() {
  const [hasCome, setCome] = useState(false)
  return (
    <>
      <BannerPlace>{hasCome && <p style={{ margin: 0, height: 94 }}>You have earned credit</p>}</BannerPlace>
      <button type="button" onClick={() => setCome(!hasCome)}>
        News
      </button>
    </>
  )
}

async function openPage() {
  const rootRoute = createRootRoute({ component: LateNews })
  const routeTree = rootRoute.addChildren(
    ['/', '/patients'].map((path) => createRoute({ getParentRoute: () => rootRoute, path })),
  )
  const router = createRouter({ routeTree, history: createMemoryHistory() })
  const { unmount } = await render(<RouterProvider router={router} />)
  return { unmount, openPatients: () => router.navigate({ to: '/patients' }) }
}

afterEach(() => queryClient.clear())

const button = page.getByRole('button', { name: 'News' })
const news = page.getByText('You have earned credit')
const top = () => button.element().getBoundingClientRect().top

test('news that come late push nothing down: they come with the next page, and find their place kept later', async () => {
  const first = await openPage()
  await expect.element(button).toBeVisible()
  const before = top()
  queryClient.setQueryData(['visits'], [])
  queryClient.setQueryData(['news'], [], { updatedAt: Date.now() + 5_000 })
  await button.click()
  await expect.element(news).not.toBeVisible()
  expect(top()).toBe(before)
  await first.openPatients()
  await expect.element(news).toBeVisible()
  expect(top()).toBe(before + 94)
  await first.unmount()

  await openPage()
  await expect.element(button).toBeVisible()
  expect(top()).toBe(before + 94)
  await button.click()
  await expect.element(news).toBeVisible()
  expect(top()).toBe(before + 94)
  await button.click()
  await expect.poll(top).toBe(before)
})

test('a place that nothing has filled is kept no longer', async () => {
  const topOfNext = async () => {
    const { unmount } = await openPage()
    await expect.element(button).toBeVisible()
    const seen = top()
    await unmount()
    return seen
  }
  const before = await topOfNext()
  writeLocal('banners-height', '94')
  expect([await topOfNext(), await topOfNext()]).toEqual([before + 94, before])
})

test('on a device that has never had any, news come with the first content of the page', async () => {
  await openPage()
  await expect.element(button).toBeVisible()
  queryClient.setQueryData(['visits'], [])
  await button.click()
  await expect.element(news).toBeVisible()
})
