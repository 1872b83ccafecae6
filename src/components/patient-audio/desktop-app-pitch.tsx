import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Eyebrow } from '@/components/kit/status/eyebrow'
import { DESKTOP_DOWNLOAD_SOURCE } from '@/config/analytics/values'
import { t } from '@/i18n'
import { openDesktopApp, startDesktopDownload } from '@/services/desktop-app'

const BENEFITS = ['reach', 'notifications', 'focus'] as const

const download = () => startDesktopDownload(DESKTOP_DOWNLOAD_SOURCE.TELEHEALTH_PITCH)

/** The application hears every call by itself. */
export function DesktopAppPitch() {
  const [hasTried, setHasTried] = useState(false)
  function open() {
    setHasTried(true)
    openDesktopApp(download)
  }
  return (
    <section className="grid gap-4 rounded-xl border border-brand-border bg-brand-background-muted p-4 sm:p-5">
      <div className="grid gap-1">
        <Eyebrow className="text-xs text-brand-foreground-subtle">{t('patientAudio.pitch.eyebrow')}</Eyebrow>
        <h3 className="text-base font-semibold">{t('patientAudio.pitch.title')}</h3>
      </div>
      <ul className="grid gap-2 text-sm">
        {BENEFITS.map((benefit) => (
          <li key={benefit} className="flex gap-2">
            <Icons.Check aria-hidden className="mt-0.5 size-4 shrink-0 text-success-foreground-subtle" />
            <span>
              <strong className="font-semibold">{t(`patientAudio.pitch.benefits.${benefit}.title`)}</strong>
              {' – '}
              {t(`patientAudio.pitch.benefits.${benefit}.description`)}
            </span>
          </li>
        ))}
      </ul>
      <div className="flex flex-wrap gap-2">
        <Button PrefixIcon={<Icons.Monitor />} onClick={open}>
          {t('patientAudio.pitch.openApp')}
        </Button>
        {hasTried && (
          <Button variant="tertiary" onClick={download}>
            {t('patientAudio.pitch.downloadFallback')}
          </Button>
        )}
      </div>
    </section>
  )
}
