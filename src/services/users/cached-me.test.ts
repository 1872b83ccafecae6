import { expect, test } from 'vitest'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { queryClient } from '@/config/queries/query-client'
import { replaceMe } from './cached-me'
import { userQueries } from './queries'
import { currentUserSchema } from './records'
import { storedUser } from './user-fixture'

const userOf = (changes: object) => currentUserSchema.parse(toCamelCaseKeys(storedUser(changes)))
const shownName = () => queryClient.getQueryData(userQueries.me.queryKey)?.name

test('a change that is answered late shows nobody the person before them', () => {
  queryClient.setQueryData(userQueries.me.queryKey, userOf({ id: 5, name: 'Grace' }))
  replaceMe(userOf({ id: 4, name: 'Olivia' }))
  expect(shownName()).toBe('Grace')
  replaceMe(userOf({ id: 5, name: 'Grace Whitfield' }))
  expect(shownName()).toBe('Grace Whitfield')
  queryClient.clear()
})
