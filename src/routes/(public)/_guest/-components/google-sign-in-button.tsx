import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useIsDark } from '@/components/kit/foundations/use-is-dark'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { addGoogleIdentityScript, googleIdentity, type GoogleButtonText } from './google-identity'

const GOOGLE_BUTTON_MAX_WIDTH = 400

type GoogleSignInButtonProps = {
  onCredential: (credential: string) => void
  onFailure: () => void
  /** While given, Google is out of reach and every click comes here. */
  onBlockedClick?: () => void
  hasDivider?: boolean
  text?: GoogleButtonText
}

/** Google draws its button itself. Where its script cannot load there is nothing to press, so nothing shows. */
export function GoogleSignInButton({
  onCredential,
  onFailure,
  onBlockedClick,
  hasDivider = true,
  text = 'signin_with',
}: GoogleSignInButtonProps) {
  const [script, setScript] = useState<'loading' | 'ready' | 'failed'>('loading')
  const onAnswer = useEffectEvent(({ credential }: { credential?: string }) =>
    credential ? onCredential(credential) : onFailure(),
  )

  useEffect(
    () =>
      addGoogleIdentityScript({
        onLoad: () => {
          googleIdentity()?.initialize({
            client_id: env.HALVEND_GOOGLE_CLIENT_ID,
            callback: (answer) => onAnswer(answer),
          })
          setScript('ready')
        },
        onError: () => setScript('failed'),
      }),
    [],
  )

  if (script === 'failed') return null
  return (
    <>
      <div className="relative">
        {/* What lies under another button must not take the focus. */}
        <div inert={onBlockedClick !== undefined}>
          <GoogleDrawing isReady={script === 'ready'} text={text} />
        </div>
        {onBlockedClick && (
          <button
            type="button"
            aria-label={t('login.googleBlocked')}
            className="absolute inset-0 z-10 w-full rounded-full focus-ring"
            onClick={onBlockedClick}
          />
        )}
      </div>
      {hasDivider && <Divider />}
    </>
  )
}

function GoogleDrawing({ isReady, text }: { isReady: boolean; text: GoogleButtonText }) {
  const container = useRef<HTMLDivElement>(null)
  const isDark = useIsDark()

  useEffect(() => {
    const element = container.current
    if (!isReady || !element) return undefined
    const resized = new ResizeObserver(() =>
      googleIdentity()?.renderButton(element, {
        type: 'standard',
        size: 'large',
        shape: 'pill',
        logo_alignment: 'center',
        text,
        theme: isDark ? 'filled_black' : 'outline',
        locale: 'en_US',
        width: Math.min(element.clientWidth, GOOGLE_BUTTON_MAX_WIDTH),
      }),
    )
    resized.observe(element)
    return () => resized.disconnect()
  }, [isReady, text, isDark])

  // In a dark colour scheme the browser would put a white box behind Google's frame.
  return (
    <div
      ref={container}
      className="flex h-10 justify-center [color-scheme:light] empty:rounded-full empty:bg-disable-background"
    />
  )
}

const Divider = () => (
  <div className="flex items-center gap-3 text-sm text-base-foreground-placeholder">
    <span className="h-px grow bg-base-border" />
    {t('login.orDivider')}
    <span className="h-px grow bg-base-border" />
  </div>
)
