import { Button } from '@/components/kit/actions/button'
import { Input } from '@/components/kit/forms/input'
import { Icons } from '@/components/kit/foundations/icons'
import { SettingsRow } from '@/components/settings/settings-row'
import { SettingsSection } from '@/components/settings/settings-section'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useCopyToClipboard } from '@/hooks/use-copy-to-clipboard'
import { t } from '@/i18n'
import { getMcpServerAddress } from '@/services/mcp'

const MCP_GUIDE_CLIENTS = ['claude', 'chatgpt'] as const
const MCP_GUIDE_STEPS = [1, 2, 3, 4] as const

export const McpSetupGuide = () => (
  <SettingsSection label={t('settings.mcp.guide.label')}>
    <SettingsRow
      title={t('settings.mcp.guide.urlLabel')}
      description={t('settings.mcp.guide.urlDescription')}
      footerContent={<ServerAddress />}
    />
    {MCP_GUIDE_CLIENTS.map((client) => (
      <SettingsRow
        key={client}
        title={t(`settings.mcp.guide.${client}.title`)}
        footerContent={
          <ol className="grid list-decimal gap-1.5 pl-5 text-sm text-base-foreground-muted">
            {MCP_GUIDE_STEPS.map((step) => (
              <li key={step}>{t(`settings.mcp.guide.${client}.step${step}`)}</li>
            ))}
          </ol>
        }
      />
    ))}
    <SettingsRow
      title={t('settings.mcp.guide.renewal.title')}
      description={t('settings.mcp.guide.renewal.body')}
    />
  </SettingsSection>
)

function ServerAddress() {
  const address = getMcpServerAddress()
  const { copied, copy } = useCopyToClipboard({
    successMessage: t('settings.mcp.guide.copied'),
    errorMessage: t('settings.mcp.guide.copyError'),
  })
  return (
    <div className="flex gap-2">
      <Input
        readOnly
        size="xs"
        containerClassName="max-w-md"
        aria-label={t('settings.mcp.guide.urlLabel')}
        value={address}
        onFocus={({ currentTarget }) => currentTarget.select()}
      />
      <Button
        variant="secondary"
        size="sm"
        PrefixIcon={copied ? <Icons.Check /> : <Icons.Copy />}
        onClick={() => {
          track(ANALYTICS_EVENT.MCP_SETUP_URL_COPIED)
          void copy(address)
        }}
      >
        {t('settings.mcp.guide.copy')}
      </Button>
    </div>
  )
}
