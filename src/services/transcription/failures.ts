const ENGINE_ERROR_KIND = { MIC: 'mic', PROVIDER: 'provider' } as const

export const MIC_ERROR_CODE = { PERMISSION_DENIED: 'permission_denied', NO_DEVICE: 'no_device' } as const
type MicErrorCode = (typeof MIC_ERROR_CODE)[keyof typeof MIC_ERROR_CODE]

export interface MicError {
  kind: typeof ENGINE_ERROR_KIND.MIC
  code: MicErrorCode
  cause: unknown
}

/** The speech service failed although the network was there. */
export class ProviderError extends Error {
  readonly kind = ENGINE_ERROR_KIND.PROVIDER
  override name = 'ProviderError'
}

export type EngineFailure = MicError | Error

export const providerError = (cause: unknown) =>
  new ProviderError('The speech service cannot serve this session', { cause })

export const isMicError = (failure: unknown): failure is MicError =>
  typeof failure === 'object' &&
  failure !== null &&
  'kind' in failure &&
  failure.kind === ENGINE_ERROR_KIND.MIC

export const isMicPermissionDenied = (failure: unknown) =>
  isMicError(failure) && failure.code === MIC_ERROR_CODE.PERMISSION_DENIED

/** Raised when no listed device gave a live stream; named like the platform's own error. */
export class NoMicrophoneError extends Error {
  override name = 'NotFoundError'
}

const MIC_ERROR_CODE_BY_NAME = new Map<string, MicErrorCode>([
  ['NotAllowedError', MIC_ERROR_CODE.PERMISSION_DENIED],
  ['NotFoundError', MIC_ERROR_CODE.NO_DEVICE],
  // Another application holds it; some browsers say the latter.
  ['NotReadableError', MIC_ERROR_CODE.NO_DEVICE],
  ['AbortError', MIC_ERROR_CODE.NO_DEVICE],
])

/** Null for a failure that has nothing to do with the microphone. */
export function classifyMicError(failure: unknown): MicError | null {
  const code = failure instanceof Error ? MIC_ERROR_CODE_BY_NAME.get(failure.name) : undefined
  return code ? { kind: ENGINE_ERROR_KIND.MIC, code, cause: failure } : null
}

/** Once a token was given and the network is there, only the speech service itself can have failed. */
export function classifyStartError(
  failure: unknown,
  { online, socketReached }: { online: boolean; socketReached: boolean },
): EngineFailure {
  const micError = classifyMicError(failure)
  if (micError) return micError
  if (failure instanceof ProviderError) return failure
  return online && socketReached ? providerError(failure) : toError(failure)
}

export const toError = (failure: unknown) =>
  failure instanceof Error ? failure : new Error('Unknown failure', { cause: failure })

/** For the console: never the object itself, which may hold headers, and no query, which may hold a token. */
export function describeFailure(failure: unknown) {
  const { name, message } = toError(failure)
  return `${name}: ${message.replaceAll(/\?\S*/g, '?…')}`
}

/** For clean-up that must go on whatever happens. */
export function ignoreFailure(run: () => unknown) {
  try {
    void Promise.resolve(run()).catch(() => {})
  } catch {
    // As good as closed.
  }
}
