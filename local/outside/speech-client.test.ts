/*
 * Compares what two clients ask of the speech service. The published one connects to a TLS server
 * made for this test, which notes the address of the upgrade request and hangs up. The query of
 * that address must equal the one that `speechAddress` builds.
 */
import { createServer } from 'node:https'
import { StreamingTranscriber } from 'assemblyai'
import { expect, onTestFinished, test, vi } from 'vitest'
import { z } from 'zod'
import {
  speechAddress,
  visitStreamSettings,
} from '../../src/services/transcription/speech/stream-settings.ts'
import { selfSigned } from './self-signed.ts'

/**
 * The server sees only path and query, so a base is needed to parse them. As objects, the settings
 * compare equal in whatever order they were written.
 */
const settingsOf = (address: string) =>
  Object.fromEntries(new URL(address, 'wss://localhost').searchParams.entries())

test("the pages' own client asks for a conversation in the words of the service's published client", async () => {
  // Node would otherwise refuse the self-signed certificate before any upgrade request is sent.
  vi.stubEnv('NODE_TLS_REJECT_UNAUTHORIZED', '0')
  onTestFinished(() => void vi.unstubAllEnvs())
  const server = createServer(selfSigned())
  onTestFinished(() => void server.close())
  const asked = new Promise<string>((resolve) => {
    server.on('upgrade', ({ url = '' }, socket) => {
      resolve(url)
      socket.destroy()
    })
  })
  // Port 0 lets the system choose a free one.
  await new Promise<void>((resolve) => void server.listen(0, '127.0.0.1', resolve))
  const { port } = z.object({ port: z.int() }).parse(server.address())
  const published = new StreamingTranscriber({
    websocketBaseUrl: `wss://localhost:${port}`,
    token: 'token',
    maxConnectionRetries: 0,
    connectTimeout: 0,
    sampleRate: 16_000,
    speechModel: 'universal-3-5-pro',
    formatTurns: true,
    endOfTurnConfidenceThreshold: 0.4,
    languageDetection: true,
    mode: 'max_accuracy',
    languageCodes: ['en', 'es'],
    speakerLabels: true,
    maxSpeakers: 2,
    speakerLabelsRevisionIntervalMs: 120_000,
  })
  // The server hangs up on purpose, so connecting has to fail.
  await expect(published.connect()).rejects.toThrow()
  expect(settingsOf(speechAddress('token', visitStreamSettings(true)))).toEqual(settingsOf(await asked))
})
