/*
 * Puts a question between the wish to connect and the way to the provider. The host draws the
 * dialog while the controls name a connector, and the decision goes back to the controls through
 * `onContinue` or `onClose`. The dialog itself keeps nothing but the tick in its checkbox. Where
 * an agreement is needed, either a date already on the account or that tick opens the way.
 */
import { useState } from 'react'
import { PrivacyPolicyLink } from '@/components/agreements/legal-links'
import { CONNECTOR_ICONS } from '@/components/assistant/citations/connector-icons'
import { Button } from '@/components/kit/actions/button'
import { Checkbox } from '@/components/kit/forms/checkbox'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { RichText, t } from '@/i18n'
import { formatDate } from '@/i18n/dates'
import { CONNECTOR_CONFIG, connectorName, type Connector } from '@/services/connectors'
import { ConnectorGuaranteesList } from './connector-guarantees-list'
import type { ConnectorControls } from './use-connector-controls'
import { useConnectorPresentation } from './use-connector-presentation'

/** Shows the question that comes before a first connection, for whoever holds the controls. */
export function PreConnectDialogHost({ controls }: { controls: ConnectorControls }) {
  const connector = controls.preConnectConnector
  // Null draws nothing. The key remounts the dialog when the connector changes, so a tick made for
  // one is not carried over to the next. The date is looked up by provider, so connectors of the
  // same provider share one confirmation, and a missing account gives null.
  return (
    connector && (
      <ConnectorPreConnectDialog
        key={connector}
        connector={connector}
        baaConfirmedAt={controls.accountOf(CONNECTOR_CONFIG[connector].provider)?.baaConfirmedAt ?? null}
        onClose={controls.closePreConnect}
        onContinue={() => controls.continueWithProvider(connector)}
      />
    )
  )
}

type ConnectorPreConnectDialogProps = {
  connector: Connector
  /**
   * Null as long as no confirmation is known, which brings up the checkbox in place of the date.
   */
  baaConfirmedAt: string | null
  onClose: () => void
  onContinue: () => void
}

function ConnectorPreConnectDialog({
  connector,
  baaConfirmedAt,
  onClose,
  onContinue,
}: ConnectorPreConnectDialogProps) {
  // Only unlocks the button. `onContinue` takes no argument, so the tick itself is not passed on.
  const [isConfirmed, setConfirmed] = useState(false)
  const { isPending, presentation } = useConnectorPresentation(connector)
  // `asksForBaa` also rules the continue button: with true, no date and no tick it is disabled,
  // and a date or a tick enables it. With false it is enabled from the start, and neither the date
  // nor the checkbox is drawn.
  const { provider: providerKey, asksForBaa } = CONNECTOR_CONFIG[connector]
  const provider = t(`settings.connections.providers.${providerKey}`)
  // The table gives the name of an icon, which is then looked up in `Icons`. The variable needs
  // its capital, because JSX takes a lower-case tag for an HTML element.
  const Logo = Icons[CONNECTOR_ICONS[connector]]
  // `open` is fixed, so the dialog goes away only when the host stops drawing it. Closing it in
  // any way, "not now" included, arrives as a change to false and calls `onClose`. In the
  // description, an absent presentation shows a placeholder while it is pending and nothing after
  // that.
  return (
    <Dialog.Root open onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Dialog.Content size="medium" initialFocus="content">
        <Dialog.Header>
          <Dialog.Title className="flex items-center gap-2.5">
            <Logo aria-hidden className="size-6 shrink-0" />
            {t('settings.connections.preConnect.title', { product: connectorName(connector) })}
          </Dialog.Title>
          <Dialog.Description>
            {presentation
              ? t(`settings.connections.products.${presentation.copyKey}.value`)
              : isPending && (
                  <span className="inline-block h-4 w-64 animate-pulse rounded-md bg-disable-background" />
                )}
          </Dialog.Description>
        </Dialog.Header>
        <section className="grid gap-2">
          <h3 className="text-sm font-semibold">{t('settings.connections.preConnect.whatWeRead')}</h3>
          <div className="rounded-lg bg-base-background-muted p-4">
            <ConnectorGuaranteesList connector={connector} />
          </div>
        </section>
        <p className="text-sm text-base-foreground-muted">
          <RichText
            textKey="settings.connections.preConnect.privacy"
            values={{ provider }}
            tags={{ privacy: (run) => <PrivacyPolicyLink>{run}</PrivacyPolicyLink> }}
          />
        </p>
        {asksForBaa &&
          (baaConfirmedAt ? (
            <p className="flex items-start gap-2 text-sm">
              <Icons.BadgeCheck aria-hidden className="size-5 shrink-0 text-success-foreground-subtle" />
              {t('settings.connections.preConnect.baaAlreadyConfirmed', {
                provider,
                date: formatDate(baaConfirmedAt),
              })}
            </p>
          ) : (
            <BaaConfirmation
              id={`baa-confirmation-${connector}`}
              provider={provider}
              isConfirmed={isConfirmed}
              onChange={setConfirmed}
            />
          ))}
        <Dialog.Footer>
          <Dialog.Close asChild>
            <Button variant="secondary">{t('settings.connections.preConnect.notNow')}</Button>
          </Dialog.Close>
          <Button disabled={asksForBaa && !baaConfirmedAt && !isConfirmed} onClick={onContinue}>
            {t('settings.connections.preConnect.continue', { provider })}
          </Button>
        </Dialog.Footer>
      </Dialog.Content>
    </Dialog.Root>
  )
}

type BaaConfirmationProps = {
  /**
   * Ties the label to the checkbox and, as `${id}-hint`, the hint as well, so it must be unique on
   * the page.
   */
  id: string
  provider: string
  isConfirmed: boolean
  onChange: (isConfirmed: boolean) => void
}

/**
 * Holds no state of its own. Anything the checkbox reports other than an exact true counts as not
 * confirmed.
 */
const BaaConfirmation = ({ id, provider, isConfirmed, onChange }: BaaConfirmationProps) => (
  <div className="flex items-start gap-2.5 text-sm">
    <Checkbox
      id={id}
      className="mt-0.5"
      aria-describedby={`${id}-hint`}
      checked={isConfirmed}
      onCheckedChange={(isChecked) => onChange(isChecked === true)}
    />
    <div>
      <label htmlFor={id}>{t('settings.connections.preConnect.baaConfirm', { provider })}</label>
      <p id={`${id}-hint`} className="text-base-foreground-muted">
        {t('settings.connections.preConnect.baaHint')}
      </p>
    </div>
  </div>
)
