import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { MemoryChangedMeanwhile } from '@/config/forms/edits'
import { MemoryCard } from './memory-card'

const texts = { title: 'Patient memory', emptyDescription: 'Nothing saved yet.' }

test('a text over the limit cannot be saved, and a failed save keeps what was typed', async () => {
  const onSave = vi.fn(() => Promise.resolve()).mockRejectedValueOnce(new Error('offline'))
  const screen = await render(<MemoryCard {...texts} memory={null} onSave={onSave} />)
  await screen.getByRole('button', { name: 'Write it yourself' }).click()
  const field = screen.getByRole('textbox', { name: 'Patient memory' })
  const save = screen.getByRole('button', { name: 'Save' })

  await field.fill('a'.repeat(4_001))
  await expect.element(screen.getByText('1 character over the limit. Trim it before saving.')).toBeVisible()
  await expect.element(save).toBeDisabled()

  await field.fill('  Prefers mornings \n')
  await save.click()
  await expect.element(screen.getByText(/That did not save/)).toBeVisible()
  await expect.element(field).toHaveValue('  Prefers mornings \n')

  await save.click()
  await expect.element(field).not.toBeInTheDocument()
  expect(onSave).toHaveBeenLastCalledWith('Prefers mornings', null)
})

test('a memory that is being saved stays as it was sent', async () => {
  const screen = await render(
    <MemoryCard {...texts} memory="Old" onSave={() => Promise.resolve()} isSaving />,
  )
  await screen.getByRole('button', { name: 'Edit' }).click()
  await userEvent.keyboard('er')
  await expect.element(screen.getByRole('textbox')).toHaveValue('Old')
})

test('a memory that was read again while its editor opened is the one that is edited', async () => {
  const onSave = vi.fn(() => Promise.resolve())
  const screen = await render(<MemoryCard {...texts} memory="Old" onSave={onSave} />)
  await screen.getByRole('button', { name: 'Edit' }).click()
  await screen.rerender(<MemoryCard {...texts} memory="New" onSave={onSave} />)
  await expect.element(screen.getByRole('textbox')).toHaveValue('New')
})

test('a memory that was rewritten meanwhile stands beside the typed one, until one of them is saved', async () => {
  const rewritten = new MemoryChangedMeanwhile('Allergic to latex', 'Likes tea\nAllergic to latex')
  const onSave = vi.fn(() => Promise.resolve()).mockRejectedValueOnce(rewritten)
  const screen = await render(<MemoryCard {...texts} memory="Old" onSave={onSave} />)
  await screen.getByRole('button', { name: 'Edit' }).click()
  const field = screen.getByRole('textbox')
  await field.fill('Likes tea')
  await screen.getByRole('button', { name: 'Save' }).click()
  await expect.element(field).toHaveValue('Likes tea\nAllergic to latex')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('Both texts are here')
  await screen.getByRole('button', { name: 'Save' }).click()
  await expect.element(field).not.toBeInTheDocument()
  expect(onSave.mock.calls).toEqual([
    ['Likes tea', 'Old'],
    ['Likes tea\nAllergic to latex', 'Allergic to latex'],
  ])
})
