import { Link } from '@tanstack/react-router'
import { Accordion } from '@/components/kit/data/accordion'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { IconBox } from '@/components/kit/status/icon-box'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { t } from '@/i18n'

/** What depends on settings of the computer that the application cannot read. */
const ITEMS = [
  {
    name: 'meetingDetection',
    icon: <Icons.CircleHelp />,
    steps: ['step1', 'step2', 'step3', 'step4'],
  },
  { name: 'systemAudio', icon: <Icons.Volume2 />, steps: ['step1', 'step2'] },
  { name: 'notifications', icon: <Icons.Bell />, steps: ['step1', 'step2'] },
] as const

const KEY = 'resourceCenter.troubleshooting'

export const ResourceCenterTroubleshooting = () => (
  <Accordion.Root type="multiple" className="rounded-xl border border-base-border px-4">
    {ITEMS.map((item) => (
      <Accordion.Item key={item.name} value={item.name}>
        <Accordion.Header>
          <Accordion.Trigger>
            <span className="flex items-center gap-3">
              <IconBox as="span" size="lg" tone="brand">
                {item.icon}
              </IconBox>
              {t(`${KEY}.${item.name}.title`)}
            </span>
          </Accordion.Trigger>
        </Accordion.Header>
        <Accordion.Content className="grid justify-items-start gap-3 pb-4 text-sm">
          <p>{t(`${KEY}.${item.name}.intro`)}</p>
          <h4 className="font-semibold">{t(`${KEY}.${item.name}.fixTitle`)}</h4>
          <Steps item={item} />
          {item.name !== 'meetingDetection' && (
            <p className="text-base-foreground-muted">{t(`${KEY}.${item.name}.note`)}</p>
          )}
          {item.name === 'systemAudio' ? (
            <Button
              variant="secondary"
              size="sm"
              PrefixIcon={<Icons.Settings />}
              onClick={() => desktopBridge()?.openSystemSettings('systemAudio')}
            >
              {t(`${KEY}.systemAudio.openSettings`)}
            </Button>
          ) : (
            <Button asChild variant="secondary" size="sm">
              <Link to="/settings/notifications">
                <Icons.Bell />
                {t(`${KEY}.openNotificationSettings`)}
              </Link>
            </Button>
          )}
        </Accordion.Content>
      </Accordion.Item>
    ))}
  </Accordion.Root>
)

const Steps = ({ item }: { item: (typeof ITEMS)[number] }) => (
  <ol className="grid list-decimal gap-1 pl-5">
    {item.name === 'meetingDetection'
      ? item.steps.map((step) => <li key={step}>{t(`${KEY}.meetingDetection.${step}`)}</li>)
      : item.steps.map((step) => <li key={step}>{t(`${KEY}.${item.name}.${step}`)}</li>)}
  </ol>
)
