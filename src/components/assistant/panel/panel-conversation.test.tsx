import {
  createMemoryHistory,
  createRootRoute,
  createRouter,
  RouterContextProvider,
} from '@tanstack/react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { RefusedWordsDialog } from '@/components/unfinished-work/refused-words-dialog'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { nextDraft, textToComposerDoc } from '@/services/assistant'
import { PanelConversation } from './panel-conversation'

const router = createRouter({ routeTree: createRootRoute(), history: createMemoryHistory() })

test('a question about a patient who was closed meanwhile is given back to whoever wrote it', async () => {
  fakeBackend(() => ({ status: 404, code: 'not_found' }))
  const draft = nextDraft({ chatId: null, patientId: 4 })
  draft.text.set(textToComposerDoc('Is the dose right?'))
  await render(
    <RouterContextProvider router={router}>
      <RefusedWordsDialog />
      <PanelConversation draft={draft} patientId={4} isOpen />
    </RouterContextProvider>,
    inApp,
  )
  const words = page.getByRole('dialog', { name: "These words couldn't be saved" })
  await expect.element(words).toHaveTextContent('Is the dose right?')
})
