import { useEffect, useEffectEvent, useRef } from 'react'
import { buttonVariants } from '@/components/kit/actions/button'

/** A control that the browser itself draws and trusts; some of them have one. */
interface MicrophoneElement extends HTMLElement {
  stream?: MediaStream | null
  track?: MediaStreamTrack | null
}

const GRANT_EVENTS = ['stream', 'track']

function letGo({ stream, track }: MicrophoneElement) {
  for (const each of stream?.getTracks() ?? []) each.stop()
  track?.stop()
}

export function MicrophonePermissionElement({ onGranted }: { onGranted: () => void }) {
  const placeRef = useRef<HTMLSpanElement>(null)
  const granted = useEffectEvent(onGranted)

  useEffect(() => {
    const element: MicrophoneElement = document.createElement('microphone')
    let isShown = true
    element.className = buttonVariants({ size: 'sm', className: 'max-sm:self-center' })
    for (const event of GRANT_EVENTS) {
      element.addEventListener(event, () => {
        // Only the permission is wanted; a stream that comes late must not stay open either.
        letGo(element)
        if (isShown) granted()
      })
    }
    placeRef.current?.append(element)
    return () => {
      isShown = false
      letGo(element)
      element.remove()
    }
  }, [])

  return <span ref={placeRef} className="contents" />
}
