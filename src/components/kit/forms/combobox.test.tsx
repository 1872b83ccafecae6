import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Combobox } from './combobox'
import '../foundations/theme.css'

const options = Array.from({ length: 30 }, (_, index) => ({
  value: `p${index}`,
  label: `Patient ${index}`,
  isLocked: index === 1,
}))

async function open(props: Partial<React.ComponentProps<typeof Combobox>> = {}) {
  const callbacks = {
    onChange: vi.fn<(value: string) => void>(),
    onLockedSelect: vi.fn<(value: string) => void>(),
    onLoadMore: vi.fn<() => void>(),
  }
  await render(
    <Combobox options={options} searchValue="" onSearchChange={() => undefined} {...callbacks} {...props} />,
  )
  await page.getByRole('combobox').click()
  return callbacks
}

test.each([
  { fromBottom: 24, isLoadingMore: false, calls: 0 },
  { fromBottom: 23, isLoadingMore: false, calls: 1 },
  { fromBottom: 23, isLoadingMore: true, calls: 0 },
])('$fromBottom px above the end, loading: $isLoadingMore', async ({ fromBottom, isLoadingMore, calls }) => {
  const { onLoadMore } = await open({ hasMore: true, isLoadingMore })
  const list = page.getByRole('listbox').element()
  list.scrollTop = list.scrollHeight - list.clientHeight - fromBottom
  await new Promise((resolve) => list.addEventListener('scroll', resolve, { once: true }))
  expect(onLoadMore).toHaveBeenCalledTimes(calls)
})

test('an option can be read to its end, where people of the same name differ', async () => {
  const label = 'Chen Gupta · DOB Mar 11, 1954'
  await open({ options: [{ value: 'p1', label }], className: 'w-36' })
  const { scrollWidth, clientWidth } = page.getByText(label).element()
  expect(scrollWidth).toBe(clientWidth)
})

test('a name that is typed onto the closed field is searched for from its first letter on', async () => {
  function Picker() {
    const [typed, setTyped] = useState('')
    return <Combobox options={options} searchValue={typed} onSearchChange={setTyped} onChange={() => {}} />
  }
  await render(<Picker />)
  await userEvent.tab()
  await userEvent.keyboard('Frank')
  await expect.element(page.getByRole('combobox', { name: 'Search...' })).toHaveValue('Frank')
})

test('a locked option is never chosen', async () => {
  const { onChange, onLockedSelect } = await open()
  await page.getByRole('option', { name: 'Patient 1', exact: true }).click()
  await expect.element(page.getByRole('listbox')).not.toBeInTheDocument()
  expect([onLockedSelect.mock.calls, onChange.mock.calls]).toEqual([[['p1']], []])
})

test('whoever the caller found is listed, whatever was typed, and stays chosen through another search', async () => {
  const found = [{ value: 'p1', label: 'José Núñez' }]
  const props = { value: 'p1', searchValue: 'nunez', onSearchChange: () => {}, onChange: () => {} }
  const { rerender } = await render(<Combobox {...props} options={found} />)
  await page.getByRole('combobox').click()
  await expect.element(page.getByRole('combobox', { name: 'Search...' })).toHaveFocus()
  await expect.element(page.getByRole('option', { name: 'José Núñez' })).toBeChecked()

  await rerender(<Combobox {...props} options={[]} />)
  await expect
    .element(page.getByRole('button').or(page.getByRole('combobox')).first())
    .toHaveTextContent('José Núñez')
})

test('while there are no options, whatever is searched for, the action stays on offer', async () => {
  const onSelect = vi.fn<() => void>()
  await open({ options: [], searchValue: 'Zoe', emptyAction: { label: 'Create patient', onSelect } })
  await expect.element(page.getByText('No results found.')).toBeVisible()
  await page.getByRole('option', { name: 'Create patient' }).click()
  expect(onSelect).toHaveBeenCalledOnce()
})
