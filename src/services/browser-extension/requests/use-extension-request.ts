import { useEffect, useEffectEvent } from 'react'
import { useExtensionRequests, type ExtensionRequests } from './extension-requests'

/** Does what the extension asks for, each request once. */
export function useExtensionRequest<Kind extends keyof ExtensionRequests>(
  kind: Kind,
  carryOut: (request: NonNullable<ExtensionRequests[Kind]>) => unknown,
) {
  const request = useExtensionRequests((requests) => requests[kind])
  const onRequest = useEffectEvent(carryOut)
  useEffect(() => {
    if (request === null || useExtensionRequests.getState()[kind] !== request) return
    useExtensionRequests.setState({ [kind]: null })
    onRequest(request)
  }, [kind, request])
}
