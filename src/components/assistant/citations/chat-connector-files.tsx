import { Icons } from '@/components/kit/foundations/icons'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import type { MessageSources } from '@/services/assistant'
import { CONNECTOR_ICONS } from './connector-icons'

/** Files of connected services that the assistant read and no citation names. */
export function ChatConnectorFiles({ sources }: { sources: MessageSources | null }) {
  const files = sources?.connectorFiles?.filter(({ ref }) => !ref) ?? []
  if (!env.CONNECTORS_ENABLED || files.length === 0) return null
  return (
    <section data-slot="chat-connector-files" className="grid gap-2 text-sm">
      <h4 className="text-xs font-medium text-base-foreground-placeholder">
        {t('chat.connectorFiles.title', { count: files.length })}
      </h4>
      <ul className="grid gap-1">
        {files.map(({ connector, name, url }, index) => {
          const Logo = Icons[CONNECTOR_ICONS[connector]]
          return (
            <li key={index} className="flex min-w-0 items-start gap-2">
              <Logo aria-hidden className="mt-0.5 size-4 shrink-0" />
              <a
                href={url}
                target="_blank"
                rel="noopener noreferrer"
                className="ph-no-capture min-w-0 rounded-xs wrap-anywhere underline underline-offset-4 focus-ring"
              >
                {name}
              </a>
            </li>
          )
        })}
      </ul>
    </section>
  )
}
