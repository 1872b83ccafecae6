import { Outlet } from '@tanstack/react-router'
import { useState } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { PageHeader } from '@/components/kit/data/page-header'
import { useGoBack } from '@/hooks/use-go-back'
import { t } from '@/i18n'
import { SettingsPageHeaderContext, type SettingsPageHeader } from './settings-page-header'

export function SettingsLayout() {
  const goBack = useGoBack()
  const [header, setHeader] = useState<SettingsPageHeader | null>(null)
  return (
    <SettingsPageHeaderContext value={setHeader}>
      <div className="mx-auto flex w-full max-w-4xl grow flex-col px-4 pb-10 sm:px-8">
        <PageHeader
          title={header?.title ?? t('settings.title')}
          subtitle={header?.description}
          subtitleVisibility="always"
          backVisibility="mobile"
          back={
            header?.hasBack && (
              <IconButton
                size="sm"
                icon={<Icons.ArrowLeft />}
                aria-label={t('common.back')}
                onClick={header.onBack ?? goBack}
              />
            )
          }
        />
        <div className="flex grow flex-col pt-6">
          <Outlet />
        </div>
      </div>
    </SettingsPageHeaderContext>
  )
}
