/*
 * Puts together the statements about what a connector reads. While the presentation loads there
 * are placeholder lines; without one only the requirement of an agreement is left; otherwise the
 * full list is drawn, from access to promises. Access is described in general terms before a
 * connection and by the granted permissions after it.
 */
import { Icons } from '@/components/kit/foundations/icons'
import { Skeleton } from '@/components/kit/status/skeleton'
import { t } from '@/i18n'
import {
  CONNECTOR_CONFIG,
  CONNECTOR_SCOPE_LABELS,
  connectorName,
  type Connector,
} from '@/services/connectors'
import { GuaranteeList, type Guarantee } from './guarantee-list'
import { useConnectorPresentation } from './use-connector-presentation'

type ConnectorGuaranteesListProps = {
  connector: Connector
  /** What the provider has allowed, once there is a connection. */
  grantedScopes?: readonly string[]
}

/** What is read through a connector, and what is promised about it. */
export function ConnectorGuaranteesList({ connector, grantedScopes }: ConnectorGuaranteesListProps) {
  const { isPending, presentation } = useConnectorPresentation(connector)
  const { provider: providerKey, asksForBaa } = CONNECTOR_CONFIG[connector]
  const provider = t(`settings.connections.providers.${providerKey}`)
  // Pending alone is not enough: a presentation that is already there stays visible.
  if (isPending && !presentation) {
    return (
      <div aria-busy className="grid gap-3">
        {['80%', '65%', '90%', '50%'].map((width) => (
          <Skeleton key={width} className="h-4" style={{ width }} />
        ))}
      </div>
    )
  }
  const baa: Guarantee[] = asksForBaa
    ? [
        {
          id: 'baa',
          icon: Icons.BadgeCheck,
          text: t('settings.connections.preConnect.baaRequirement', { provider }),
        },
      ]
    : []
  // Loading has ended without a presentation. For a connector that asks for no agreement, `baa` is
  // empty and so is the list.
  if (!presentation) return <GuaranteeList items={baa} />

  const { copyKey, config } = presentation
  // An empty array is truthy, so a grant of nothing goes to `accessOf` and is named as such, while
  // undefined falls back to the general description.
  const access = grantedScopes
    ? accessOf(grantedScopes, { provider, product: connectorName(connector) })
    : [t(`settings.connections.products.${copyKey}.description`)]
  return (
    <GuaranteeList
      items={[
        ...access.map((text) => ({ id: `access-${text}`, icon: Icons.Eye, text })),
        ...(config.grantsPermanentFileAccess
          ? [
              {
                id: 'permanentFileAccess',
                icon: Icons.Info,
                text: t('settings.connections.preConnect.permanentFileAccess'),
              },
            ]
          : []),
        { id: 'notStored', icon: Icons.Lock, text: t(`settings.connections.products.${copyKey}.notStored`) },
        {
          id: 'readOnly',
          icon: Icons.ShieldCheck,
          text: t(`settings.connections.products.${copyKey}.readOnly`),
        },
        ...baa,
      ]}
    />
  )
}

/**
 * Typed by any string, so that the compiler expects undefined for a scope without a label.
 * `accessOf` then shows the scope itself.
 */
const SCOPE_LABELS: Partial<
  Record<string, (typeof CONNECTOR_SCOPE_LABELS)[keyof typeof CONNECTOR_SCOPE_LABELS]>
> = CONNECTOR_SCOPE_LABELS

/** Each permission once, in the order of the grant. */
function accessOf(scopes: readonly string[], names: { provider: string; product: string }): string[] {
  if (scopes.length === 0) return [t('settings.connections.detail.noPermissions', names)]
  const texts = scopes.map((scope) => {
    const label = SCOPE_LABELS[scope]
    return label ? t(`settings.connections.detail.scopes.${label}`) : scope
  })
  // Scopes may share a label: texts A, B, A become A, B. The list's ids are made from these texts,
  // so duplicates would also clash as React keys.
  return [...new Set(texts)]
}
