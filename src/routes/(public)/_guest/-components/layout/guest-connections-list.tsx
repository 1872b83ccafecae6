import { cn } from 'tailwind-variants'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { useRevealSteps } from '@/hooks/use-reveal-steps'
import { RichText, t } from '@/i18n'

const GUEST_PANEL_CONNECTIONS = [
  { key: 'scribe', icon: Icons.AudioLines },
  { key: 'chat', icon: Icons.MessageCircle },
  { key: 'teams', icon: Icons.Users },
] as const

const GUEST_PANEL_STEP_MS = 1_200

type GuestConnectionsListProps = { startDelayMs?: number; onFinish?: () => void }

/** What the product does, said one thing after the other. */
export function GuestConnectionsList({ startDelayMs = 0, onFinish }: GuestConnectionsListProps) {
  const step = useRevealSteps({
    from: -1,
    to: GUEST_PANEL_CONNECTIONS.length,
    stepMs: GUEST_PANEL_STEP_MS,
    startDelayMs,
    onFinish,
  })
  return (
    <ul aria-label={t('guestPanel.connectionsLabel')} className="relative flex flex-col gap-5">
      {GUEST_PANEL_CONNECTIONS.map(({ key, icon }, index) => (
        <Connection key={key} name={key} icon={icon} isShown={step >= index} />
      ))}
    </ul>
  )
}

type ConnectionProps = {
  name: (typeof GUEST_PANEL_CONNECTIONS)[number]['key']
  icon: Icon
  isShown: boolean
}

const Connection = ({ name, icon: ConnectionIcon, isShown }: ConnectionProps) => (
  <li
    className={cn(
      'flex items-start gap-4 transition-[opacity,translate] duration-500 ease-out',
      !isShown && 'translate-y-3 opacity-0',
    )}
  >
    <span className="grid size-9 shrink-0 place-items-center rounded-md bg-brand-background-subtle text-brand-foreground-subtle">
      <ConnectionIcon
        aria-hidden
        className={cn(
          'size-5 transition-[opacity,scale] duration-500 ease-out',
          !isShown && 'scale-50 opacity-0',
        )}
      />
    </span>
    <p className="text-base-foreground-muted">
      <RichText
        textKey={`guestPanel.connections.${name}`}
        tags={{ bold: (run) => <strong className="font-semibold text-base-foreground">{run}</strong> }}
      />
    </p>
  </li>
)
