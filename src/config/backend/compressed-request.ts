import { AxiosHeaders, isAxiosError, type AxiosResponse, type InternalAxiosRequestConfig } from 'axios'

/** Shorter ones fit into a few packets anyway. */
const LEAST_CHARACTERS = 8_000
const REFUSED_STATUS = 415

/** Every answer says so anew: another server may give the next one. */
let isTaken = false

/** A backend that takes compressed requests names them in its answers, as browsers do in their requests. */
export function noticeCompression(headers: AxiosResponse['headers']) {
  isTaken = /\bgzip\b/.test(String(headers['accept-encoding'] ?? ''))
}

/** A long session's transcript takes a sixth of its time over a weak line. */
export async function sendCompressed(
  request: InternalAxiosRequestConfig,
  send: (request: InternalAxiosRequestConfig) => Promise<AxiosResponse>,
) {
  const data = await compress(request.data)
  const headers = new AxiosHeaders(request.headers).set('Content-Encoding', 'gzip')
  return send({ ...request, data, headers }).catch((error: unknown) => {
    if (!isAxiosError(error) || error.response?.status !== REFUSED_STATUS) throw error
    isTaken = false
    return send(request)
  })
}

export const isWorthCompressing = ({ data, outlastsPage }: InternalAxiosRequestConfig) =>
  isTaken &&
  // A page that goes has no time for it.
  !outlastsPage &&
  typeof data === 'string' &&
  data.length >= LEAST_CHARACTERS &&
  'CompressionStream' in globalThis

const compress = (text: string) =>
  new Response(new Blob([text]).stream().pipeThrough(new CompressionStream('gzip'))).arrayBuffer()
