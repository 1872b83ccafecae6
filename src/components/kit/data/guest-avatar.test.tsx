import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { GuestAvatar, GuestAvatarStack } from './guest-avatar'

test.each([
  { count: 5, reserveSlotForCount: false, shown: ['A', 'B', 'C', '+2'] },
  { count: 5, reserveSlotForCount: true, shown: ['A', 'B', '+3'] },
  { count: 3, reserveSlotForCount: true, shown: ['A', 'B', 'C'] },
  { count: 0, reserveSlotForCount: false, shown: [] },
])('$count people in 3 places show $shown', async ({ count, reserveSlotForCount, shown }) => {
  const guests = ['A', 'B', 'C', 'D', 'E'].slice(0, count).map((initials) => ({ initials, label: initials }))
  const { container } = await render(
    <GuestAvatarStack guests={guests} reserveSlotForCount={reserveSlotForCount} aria-label="Guests" />,
  )
  const avatars = container.querySelectorAll('[data-slot=guest-avatar-stack] > *')
  expect([...avatars].map((avatar) => avatar.textContent)).toEqual(shown)
})

test('a picture that cannot be loaded gives way to the initials, for good', async () => {
  const avatar = (imageUrl: string) => <GuestAvatar imageUrl={imageUrl} initials="ar" label="Ada Reyes" />
  const { rerender } = await render(avatar('data:image/png,broken'))
  await expect.element(page.getByText('ar')).toBeVisible()
  await rerender(avatar('data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/>'))
  await expect.element(page.getByText('ar')).toBeVisible()
})
