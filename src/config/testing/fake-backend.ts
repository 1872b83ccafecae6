import { AxiosError, type AxiosAdapter } from 'axios'
import { apiClient, bareApiClient } from '../backend/api'

/** A request as the backend would get it: `GET visits/12`, with the body's keys as they are sent. */
export interface SentRequest {
  on: string
  body?: unknown
  query?: unknown
}

interface Refusal {
  status: number
  code: string
  /** What is wrong with which field. */
  fields?: Record<string, string[]>
}

type Answer = { data?: unknown; meta?: unknown } | Refusal | 'no answer'

/** For tests: answers in place of the backend, below the real clients. Gives the list that the requests join. */
export function fakeBackend(answer: (request: SentRequest) => Answer | Promise<Answer>): SentRequest[] {
  const sent: SentRequest[] = []
  const adapter: AxiosAdapter = async (config) => {
    const request: SentRequest = { on: `${config.method?.toUpperCase()} ${config.url}` }
    if (typeof config.data === 'string') request.body = JSON.parse(config.data)
    if (config.params) request.query = config.params
    sent.push(request)

    const answered = await answer(request)
    if (answered === 'no answer') throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config)
    const response = { status: 200, statusText: '', headers: {}, config }
    if (!('code' in answered)) return { ...response, data: { ...answered, data: answered.data ?? null } }
    const { status, code, fields = {} } = answered
    const refusal = { ...response, status, data: { error: { code, message: null, fields } } }
    if (config.validateStatus?.(status)) return refusal
    throw new AxiosError(`Refused with ${status}`, undefined, config, undefined, refusal)
  }
  apiClient.defaults.adapter = adapter
  bareApiClient.defaults.adapter = adapter
  return sent
}
