import type { ReactNode } from 'react'
import { SettingsRow } from '@/components/settings/settings-row'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Badge } from '@/components/kit/status/badge'
import { Spinner } from '@/components/kit/status/spinner'
import { t } from '@/i18n'
import {
  EXTENSION_STATUS,
  openExtensionStorePage,
  openExtensionWelcome,
  startExtensionInstall,
  useBrowserExtensionStatus,
  type ExtensionStatus,
} from '@/services/browser-extension'

/** How the extension stands in this browser, with the step that gets it working. */
export function BrowserExtensionRow() {
  const { state, version, shortcut } = useBrowserExtensionStatus()
  if (state === EXTENSION_STATUS.UNSUPPORTED) return null
  const { description, control } = ROW_CONTENT[state]
  const isWorking = state === EXTENSION_STATUS.NOT_PINNED || state === EXTENSION_STATUS.READY
  return (
    <SettingsRow
      title={t('browserExtension.settingsRow.title')}
      description={t(`browserExtension.settingsRow.${description}`, { version: version ?? '' })}
      footerContent={isWorking && shortcut !== null && <ShortcutLine shortcut={shortcut} />}
    >
      {control()}
    </SettingsRow>
  )
}

type RowText = 'checking' | 'notInstalled' | 'updateNeeded' | 'notPinned' | 'readyDescription'

const ROW_CONTENT: Record<
  Exclude<ExtensionStatus, 'unsupported'>,
  { description: RowText; control: () => ReactNode }
> = {
  checking: {
    description: 'checking',
    control: () => (
      <span role="status" aria-label={t('browserExtension.settingsRow.checking')}>
        <Spinner />
      </span>
    ),
  },
  notInstalled: {
    description: 'notInstalled',
    control: () => (
      <Button
        size="sm"
        variant="secondary"
        PrefixIcon={<Icons.ChromeLogoIcon />}
        onClick={() => startExtensionInstall('settings')}
      >
        {t('browserExtension.settingsRow.install')}
      </Button>
    ),
  },
  updateNeeded: {
    description: 'updateNeeded',
    control: () => (
      <Button size="sm" variant="secondary" PrefixIcon={<Icons.RefreshCw />} onClick={openExtensionStorePage}>
        {t('browserExtension.settingsRow.update')}
      </Button>
    ),
  },
  notPinned: {
    description: 'notPinned',
    control: () => (
      <Button size="sm" variant="secondary" PrefixIcon={<Icons.Pin />} onClick={openExtensionWelcome}>
        {t('browserExtension.settingsRow.howToPin')}
      </Button>
    ),
  },
  ready: {
    description: 'readyDescription',
    control: () => (
      <Badge size="sm" color="success">
        {t('browserExtension.settingsRow.ready')}
      </Badge>
    ),
  },
}

const ShortcutLine = ({ shortcut }: { shortcut: string }) => (
  <p className="flex flex-wrap items-center gap-2 text-sm text-base-foreground-muted">
    <Icons.Keyboard aria-hidden className="size-4" />
    {t('browserExtension.settingsRow.shortcut')}
    <kbd className="rounded-sm border border-base-border bg-base-background-muted px-1.5 text-xs font-medium">
      {shortcut}
    </kbd>
  </p>
)
