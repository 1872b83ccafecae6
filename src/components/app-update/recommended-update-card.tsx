/*
 * Offers a recommended update in a small card, with buttons to install or dismiss it. Once the
 * installation runs, the same card turns into a progress line without buttons, so it can be
 * neither started twice nor dismissed. The text element stays in place through this change, which
 * lets its status role announce the new words.
 */
import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Spinner } from '@/components/kit/status/spinner'
import { t } from '@/i18n'
import { UPDATE_LEVEL, useDesktopAppUpdate } from '@/services/app-update'

/** For somebody who is signing in to the desktop application. */
export function RecommendedUpdateCard() {
  const { level, isInstalling, actions } = useDesktopAppUpdate()
  // Holds for the progress line too: it is seen only while the level remains recommended.
  if (level !== UPDATE_LEVEL.RECOMMENDED) return null
  return (
    <div className="flex items-center gap-2 rounded-xl border border-base-border py-2 pr-2 pl-4">
      {isInstalling ? (
        <Spinner />
      ) : (
        <Icons.Sparkles aria-hidden className="size-4 shrink-0 text-brand-foreground-subtle" />
      )}
      <p role="status" className="min-w-0 flex-1 text-sm font-medium">
        {t(isInstalling ? 'update.downloading' : 'update.recommended.title')}
      </p>
      {!isInstalling && (
        <>
          <Button size="sm" variant="tertiary" onClick={actions.onUpdateNow}>
            {t('update.updateNow')}
          </Button>
          <IconButton
            size="sm"
            icon={<Icons.Close />}
            aria-label={t('update.dismiss')}
            onClick={actions.onDismissRecommended}
          />
        </>
      )}
    </div>
  )
}
