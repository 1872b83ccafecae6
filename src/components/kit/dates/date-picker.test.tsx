/*
 * Drives the date picker as a user would, by keyboard and mouse, inside a small form that stores
 * what is reported. The tests look at two things: the text in the field, and the exact list of
 * reported values, which also shows that nothing was reported too early or twice.
 */
import { useState, type ComponentProps } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { DatePicker } from './date-picker'
import '../foundations/theme.css'

type FormProps = { dateAtFirst?: string } & Pick<ComponentProps<typeof DatePicker>, 'captionLayout'>

/**
 * Shared by all tests in the file, so each must clear it before it renders.
 */
const reported = vi.fn<(value: string) => void>()

/**
 * Hands each reported value back as the new `value`, as a real parent would; the picker depends on
 * that round trip.
 */
function Form({ dateAtFirst = '', ...calendar }: FormProps) {
  const [date, setDate] = useState(dateAtFirst)
  return (
    <DatePicker
      aria-label="Date"
      value={date}
      {...calendar}
      onChange={(value) => {
        reported(value)
        setDate(value)
      }}
    />
  )
}

const field = page.getByRole('textbox', { name: 'Date' })
/**
 * Gives `false` if the element is not an input, which no expected position equals.
 */
const caret = () => {
  const input = field.element()
  return input instanceof HTMLInputElement && input.selectionStart
}

async function start(dateAtFirst?: string) {
  reported.mockClear()
  await render(<Form dateAtFirst={dateAtFirst} />)
}

// The slashes appear by themselves, and the seven incomplete texts before the last digit report
// nothing.
test('digits alone make a date', async () => {
  await start()
  await userEvent.type(field, '01052024')
  await expect.element(field).toHaveValue('01/05/2024')
  expect(reported.mock.calls).toEqual([['2024-01-05']])
})

// Four steps right put the caret before the 9 of `03/09/2024`. Delete leaves `03/0/2024`, the x is
// dropped, and the 5 lands at position 4, so the caret ends at 5.
test('changing a digit in the middle leaves the caret there, also when a letter slipped in', async () => {
  await start('2024-03-09')
  await userEvent.click(field)
  await userEvent.keyboard('{Home}{ArrowRight>4/}{Delete}x5')
  await expect.element(field).toHaveValue('03/05/2024')
  expect(caret()).toBe(5)
  expect(reported.mock.calls).toEqual([['2024-03-05']])
})

test('an impossible date is reported as typed, once the field is left', async () => {
  await start()
  await userEvent.type(field, '02302024')
  expect(reported).not.toHaveBeenCalled()
  await userEvent.tab()
  await expect.element(field).toHaveValue('02/30/2024')
  expect(reported.mock.calls).toEqual([['02/30/2024']])
})

test('a day picked with the keyboard closes the calendar', async () => {
  await start('2024-03-09')
  await userEvent.click(page.getByRole('button', { name: 'Open calendar' }))
  // The keys go to whatever has the focus, so the test waits until the chosen day has it. Arrow
  // down then moves one week, from the 9th to the 16th.
  await expect.element(page.getByRole('button', { name: /March 9th, 2024/ })).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}{Enter}')
  await expect.element(field).toHaveValue('03/16/2024')
  await expect.element(page.getByRole('grid')).not.toBeInTheDocument()
  expect(reported.mock.calls).toEqual([['2024-03-16']])
})

// Renders the form itself, because `start` passes no caption layout. The year is counted from
// today, so the test doesn't expire.
test('a day of next year can be picked from a calendar that lists the years', async () => {
  reported.mockClear()
  const nextYear = String(new Date().getFullYear() + 1)
  await render(<Form captionLayout="dropdown" />)
  await userEvent.click(page.getByRole('button', { name: 'Open calendar' }))
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Choose the Year' }), nextYear)
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Choose the Month' }), 'January')
  await userEvent.click(page.getByRole('button', { name: `January 5th, ${nextYear}` }))
  expect(reported.mock.calls).toEqual([[`${nextYear}-01-05`]])
})
