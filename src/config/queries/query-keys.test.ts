import { expect, test } from 'vitest'
import { createQueryKeys } from './query-keys'

test('every key begins with those that cover it', () => {
  const keys = createQueryKeys('visits', {
    active: null,
    list: (filter: { page: number }, sort: string) => [filter, sort],
  })
  expect(keys.all).toEqual(['visits'])
  expect(keys.active).toEqual(['visits', 'active'])
  expect(keys.list.all).toEqual(['visits', 'list'])
  expect(keys.list({ page: 2 }, 'name')).toEqual(['visits', 'list', { page: 2 }, 'name'])
})
