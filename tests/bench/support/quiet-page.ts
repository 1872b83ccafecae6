/*
 * Starts a browser as a plain child process and reaches it in two separate ways. A visit connects
 * Playwright for as long as one action lasts and then lets go, while the processor's clocks are
 * read over a bare socket that sends a handful of commands. Both need the port that the browser
 * writes into its profile folder, so nothing can be done until that file is there.
 */
import { chromium, type Page } from '@playwright/test'
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdtempSync, readFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import { WebSocket } from 'ws'
import { z } from 'zod'
import { findOrInstallChromium } from '../../../scripts/chromium.ts'
import { toProcessorTime } from './processor-time.ts'

const LONGEST_START_MS = 30_000

/**
 * A page in a browser of its own, so that no page pays for another, that nobody looks into but while something is done
 * in it: to an inspected page each frame of sound on the socket costs a copy more.
 */
export async function openQuietPage(options: readonly string[]) {
  const profile = mkdtempSync(join(tmpdir(), 'halvend-quiet-'))
  // Port 0 lets the browser choose a free one, so several can run side by side. The new profile
  // folder holds no port file from an earlier run.
  const own = ['--headless', '--no-sandbox', '--remote-debugging-port=0', `--user-data-dir=${profile}`]
  const browser = spawn(findOrInstallChromium(), [...own, ...options, 'about:blank'], { stdio: 'ignore' })
  // Listened for from the start: an exit that came before the listener would leave close waiting
  // for ever.
  const ended = once(browser, 'exit')
  const [port = '', path = ''] = (await readWhenWritten(join(profile, 'DevToolsActivePort'))).split('\n')

  return {
    visit: async <Answer>(act: (page: Page) => Promise<Answer>): Promise<Answer> => {
      const inspector = await chromium.connectOverCDP(`http://127.0.0.1:${port}`)
      try {
        const page = inspector.contexts()[0]?.pages()[0]
        if (!page) throw new Error('The browser shows no page')
        return await act(page)
      } finally {
        // For a browser that was connected to, this ends the connection and leaves the process
        // running, also when the action throws.
        await inspector.close()
      }
    },
    watchProcessor: () => watchProcessor(`ws://127.0.0.1:${port}${path}`),
    close: async () => {
      browser.kill()
      await ended
    },
  }
}

async function readWhenWritten(path: string) {
  for (const end = Date.now() + LONGEST_START_MS; Date.now() < end; await sleep(50)) {
    if (existsSync(path)) return readFileSync(path, 'utf8')
  }
  throw new Error('The browser did not start')
}

const targetsSchema = z.object({ targetInfos: z.array(z.object({ targetId: z.string(), type: z.string() })) })
const sessionSchema = z.object({ sessionId: z.string() })
const metricsSchema = z.object({ metrics: z.array(z.object({ name: z.string(), value: z.number() })) })
const processesSchema = z.object({
  processInfo: z.array(z.object({ type: z.string(), cpuTime: z.number() })),
})

/** Asks the browser for its clocks and for nothing else. */
async function watchProcessor(address: string) {
  const socket = new WebSocket(address)
  await once(socket, 'open')
  let asked = 0
  const ask = async <Answer>(schema: z.ZodType<Answer>, method: string, params = {}, sessionId?: string) => {
    asked += 1
    const id = asked
    // The listener is in place before the command is sent. Several may be listening at once, and
    // each takes only the answer with its own number; events carry no number and pass by.
    const answer = new Promise<unknown>((resolve) =>
      socket.addEventListener('message', ({ data }) => {
        const message = answerSchema.parse(JSON.parse(z.string().parse(data)))
        if (message.id === id) resolve(message.result)
      }),
    )
    // An undefined sessionId is dropped from the JSON, and the command then goes to the browser
    // itself and not to the page.
    socket.send(JSON.stringify({ id, method, params, sessionId }))
    return schema.parse(await answer)
  }
  const { targetInfos } = await ask(targetsSchema, 'Target.getTargets')
  const targetId = targetInfos.find(({ type }) => type === 'page')?.targetId
  // Flattened, the page's session shares this socket, and commands reach it by their sessionId.
  const { sessionId } = await ask(sessionSchema, 'Target.attachToTarget', { targetId, flatten: true })
  await ask(z.unknown(), 'Performance.enable', { timeDomain: 'threadTicks' }, sessionId)
  return async () => {
    const { metrics } = await ask(metricsSchema, 'Performance.getMetrics', {}, sessionId)
    const { processInfo } = await ask(processesSchema, 'SystemInfo.getProcessInfo')
    return toProcessorTime(metrics, processInfo)
  }
}

const answerSchema = z.object({ id: z.number().optional(), result: z.unknown().optional() })
