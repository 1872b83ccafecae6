import { expect, test } from 'vitest'
import { browserPlatform } from './platform'

test('a microphone is heard although the browser does not know its rate', () => {
  const { stream } = new MediaStreamAudioDestinationNode(new AudioContext())
  for (const track of stream.getAudioTracks()) track.getSettings = () => ({ sampleRate: 0 })
  expect(browserPlatform.createAudioContext(stream).sampleRate).toBeGreaterThan(0)
})
