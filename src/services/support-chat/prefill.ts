const SUPPORT_PREFILL_CHECK_MS = 250
const SUPPORT_PREFILL_MAX_CHECKS = 40
const SUPPORT_PREFILL_MAX_RESENDS = 3

/**
 * The messenger sometimes draws its composer only after it has taken the message, and then draws it empty. Sends the
 * message again until the composer holds text.
 */
export function keepMessagePrefilled(
  send: () => void,
  checksLeft = SUPPORT_PREFILL_MAX_CHECKS,
  resendsLeft = SUPPORT_PREFILL_MAX_RESENDS,
) {
  if (checksLeft === 0 || resendsLeft === 0) return
  setTimeout(() => {
    const text = composerText()
    if (text) return
    const isDrawnEmpty = text === ''
    if (isDrawnEmpty) send()
    keepMessagePrefilled(send, checksLeft - 1, resendsLeft - Number(isDrawnEmpty))
  }, SUPPORT_PREFILL_CHECK_MS)
}

/** Null while there is no composer, or none that this page may read. */
function composerText(): string | null {
  const frame = document.querySelector<HTMLIFrameElement>('iframe[name="intercom-messenger-frame"]')
  const composer = frame?.contentDocument?.querySelector('textarea, input, [contenteditable="true"]')
  if (!composer) return null
  return ('value' in composer ? String(composer.value) : (composer.textContent ?? '')).trim()
}
