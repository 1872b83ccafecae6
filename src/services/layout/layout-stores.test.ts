import { expect, test } from 'vitest'
import { useActiveStreamsStore } from './active-streams'
import { useAssistantPanelStore } from './assistant-panel'

test('a deleted chat is forgotten wherever the panel remembered it', () => {
  const panel = useAssistantPanelStore.getState()
  panel.rememberChat(1, 7)
  panel.rememberChat(2, 7)
  panel.rememberChat(3, 8)
  panel.rememberGeneralChat(7)
  panel.forgetChatById(7)
  expect(useAssistantPanelStore.getState()).toMatchObject({ chatIdByPatient: { 3: 8 }, generalChatId: null })

  panel.forgetChat(3)
  expect(useAssistantPanelStore.getState().chatIdByPatient).toEqual({})
})

test('a stream that ends twice does not hide the next one', () => {
  const { begin, end } = useActiveStreamsStore.getState()
  begin()
  end()
  end()
  begin()
  expect(useActiveStreamsStore.getState().activeStreams).toBe(1)
})
