import { env } from '@/config/environment/env'
import { findRegistration, isPushSupported, registerServiceWorker } from './worker'

/** Where and how the backend reaches this browser. */
export type PushSubscriptionRecord = {
  endpoint: string
  keys: { auth: string; p256dh: string }
  contentEncoding: 'aes128gcm' | 'aesgcm'
}

/** Keeps the subscription that was made for the backend's present key, and replaces any other. */
export async function subscribeToWebPush(): Promise<PushSubscriptionRecord> {
  const applicationServerKey = toBytes(env.VAPID_PUBLIC_KEY ?? '')
  await registerServiceWorker()
  const { pushManager } = await navigator.serviceWorker.ready
  const current = await pushManager.getSubscription()
  if (current && isSameKey(current.options.applicationServerKey, applicationServerKey)) {
    return toRecord(current)
  }
  await current?.unsubscribe()
  return toRecord(await pushManager.subscribe({ applicationServerKey, userVisibleOnly: true }))
}

/** Gives the endpoint that no longer reaches this browser; null when there was none. */
export async function unsubscribeFromWebPush(): Promise<string | null> {
  if (!isPushSupported()) return null
  const registration = await findRegistration()
  const subscription = await registration?.pushManager.getSubscription()
  await subscription?.unsubscribe()
  return subscription?.endpoint ?? null
}

function toRecord(subscription: PushSubscription): PushSubscriptionRecord {
  const { auth = '', p256dh = '' } = subscription.toJSON().keys ?? {}
  const supported = PushManager.supportedContentEncodings ?? []
  const takesCurrentEncoding = supported.length === 0 || supported.includes('aes128gcm')
  return {
    endpoint: subscription.endpoint,
    keys: { auth, p256dh },
    contentEncoding: takesCurrentEncoding ? 'aes128gcm' : 'aesgcm',
  }
}

/** The bytes of URL-safe base64. */
function toBytes(text: string): Uint8Array<ArrayBuffer> {
  const base64 = text.replaceAll('-', '+').replaceAll('_', '/')
  return Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0))
}

function isSameKey(one: ArrayBuffer | null, other: Uint8Array): boolean {
  const bytes = new Uint8Array(one ?? new ArrayBuffer(0))
  return bytes.length === other.length && bytes.every((byte, index) => byte === other[index])
}
