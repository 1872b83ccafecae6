import { AxiosError } from 'axios'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { saveAllTyped } from './open-autosaves'
import { useAutosave } from './use-autosave'

/** Whether the browser would ask before it closes this page. */
const asksBeforeClosing = () => !dispatchEvent(new Event('beforeunload', { cancelable: true }))

test('another window is followed until something is typed, and unsaved words outlast their screen', async () => {
  const line = { isDown: true }
  const sent: string[] = []
  const save = async (text: string) => {
    sent.push(text)
    if (line.isDown) throw new AxiosError('Network Error')
  }
  const readStored = async () => {
    if (line.isDown) throw new AxiosError('Network Error')
    return 'From elsewhere again.\nAllergic.'
  }
  const open = (stored: string) =>
    renderHook(
      (props?: { stored: string }) =>
        useAutosave({ name: 'notes-1', save, readStored, stored: props?.stored ?? '' }),
      {
        initialProps: { stored },
      },
    )

  const { result, rerender, act, unmount } = await open('')
  await rerender({ stored: 'From elsewhere.' })
  expect(result.current).toMatchObject({ value: 'From elsewhere.', status: 'idle' })
  await act(() => result.current.change('From elsewhere. And here.'))
  await rerender({ stored: 'From elsewhere again.' })
  await act(() => result.current.flush())
  expect(result.current).toMatchObject({ value: 'From elsewhere. And here.', status: 'failed' })
  await unmount()
  expect(asksBeforeClosing()).toBe(true)

  const later = await open('From elsewhere again.')
  expect(later.result.current.value).toBe('From elsewhere. And here.')
  line.isDown = false
  await later.act(() => saveAllTyped())
  const both = 'From elsewhere. And here.\nFrom elsewhere again.\nAllergic.'
  expect(later.result.current).toMatchObject({ value: both, status: 'saved' })
  expect(asksBeforeClosing()).toBe(false)
  expect(sent).toEqual([both])
})
