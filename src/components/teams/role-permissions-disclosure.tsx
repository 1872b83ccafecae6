import type { ReactNode } from 'react'
import { Accordion } from '@/components/kit/data/accordion'
import { t } from '@/i18n'

/** Folds open what the roles of a team may do. */
export const RolePermissionsDisclosure = ({ children }: { children: ReactNode }) => (
  <Accordion.Root type="single" collapsible>
    <Accordion.Item value="roles">
      <Accordion.Header>
        <Accordion.Trigger className="flex-none py-2 text-brand-foreground-subtle">
          {t('teams.setup.roles.link')}
        </Accordion.Trigger>
      </Accordion.Header>
      <Accordion.Content>{children}</Accordion.Content>
    </Accordion.Item>
  </Accordion.Root>
)
