import { useState } from 'react'
import { beforeAll, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { keepFocus } from './keep-focus'

beforeAll(keepFocus)

const button = (name: string) => page.getByRole('button', { name, exact: true })

let saved = () => {}

function Notes() {
  const [notes, setNotes] = useState(['First', 'Second', 'Third'])
  const [isSaving, setSaving] = useState(false)
  const save = () => {
    setSaving(true)
    saved = () => setSaving(false)
  }
  return (
    <main>
      <button type="button" disabled={isSaving} onClick={save}>
        Save
      </button>
      <ul>
        {notes.map((note) => (
          <li key={note}>
            {note}
            <button type="button" onClick={() => setNotes(notes.filter((other) => other !== note))}>
              Remove {note}
            </button>
          </li>
        ))}
      </ul>
    </main>
  )
}

test('the focus stays near what disappears, and returns to what was switched off', async () => {
  await render(<Notes />)
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  await expect.element(button('Save')).toBeDisabled()
  saved()
  await expect.element(button('Save')).toBeEnabled()
  await expect.element(button('Save')).toHaveFocus()

  await userEvent.tab()
  await userEvent.tab()
  await userEvent.keyboard('{Enter}')
  await expect.element(button('Remove Second')).not.toBeInTheDocument()
  await expect.element(button('Remove Third')).toHaveFocus()
})

test('a field that goes while somebody types in it has no button pressed by the next words', async () => {
  const pressed = vi.fn<() => void>()
  const note = (open: boolean) => (
    <section>
      {open && <textarea aria-label="Note" />}
      <button type="button" onClick={pressed}>
        Delete
      </button>
    </section>
  )
  const { rerender } = await render(note(true))
  await userEvent.type(page.getByRole('textbox'), 'Rest')
  await rerender(note(false))
  for (let word = 0; word < 4; word += 1) {
    await new Promise((resolve) => setTimeout(resolve, 100))
    await userEvent.keyboard(' ')
  }
  await expect.element(button('Delete')).toHaveFocus()
  expect(pressed).not.toHaveBeenCalled()
})

test('a press of the pointer on something that disappears moves no focus', async () => {
  await render(<Notes />)
  await button('Remove Second').click()
  await new Promise((resolve) => setTimeout(resolve, 200))
  expect(document.activeElement).toBe(document.body)
})

test('a page that was opened from the navigation can be scrolled at once, unless it was opened with the keyboard', async () => {
  const open = (address: string) => history.replaceState(null, '', address)
  const Frame = () => {
    const [name, setName] = useState('Home')
    return (
      <>
        <a
          href="#patients"
          onClick={(event) => {
            event.preventDefault()
            open(`#${name}`)
            setName(`${name}, Patients`)
          }}
        >
          Patients
        </a>
        <main tabIndex={-1}>
          <p key={name}>{name}</p>
        </main>
      </>
    )
  }
  await render(<Frame />)
  const link = page.getByRole('link')
  await link.click()
  await expect.element(page.getByRole('main')).toHaveFocus()

  await userEvent.tab({ shift: true })
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('main')).toHaveTextContent('Patients, Patients')
  await new Promise((resolve) => setTimeout(resolve, 200))
  await expect.element(link).toHaveFocus()
})

test('a new page takes the focus, so that the keyboard scrolls it', async () => {
  const signIn = await render(
    <main>
      <button type="button">Sign in</button>
    </main>,
  )
  await button('Sign in').click()
  await signIn.unmount()
  await render(<main tabIndex={-1}>Good morning</main>)
  await expect.element(page.getByRole('main')).toHaveFocus()
})
