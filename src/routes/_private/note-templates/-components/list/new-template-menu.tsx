import { useNavigate } from '@tanstack/react-router'
import type { ReactElement } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { Badge } from '@/components/kit/status/badge'
import { t } from '@/i18n'
import { useSorvantaImportBadges } from '@/services/note-templates'
import { useMe } from '@/services/users'

/** The three ways to a new template. */
export function NewTemplateMenu({ children }: { children: ReactElement }) {
  const navigate = useNavigate()
  const { data: hasSorvantaAccount } = useMe({ select: (me) => me.hasSorvantaAccount })
  const { isImportBadgeVisible, markSorvantaImportOpened } = useSorvantaImportBadges()
  return (
    <DropdownMenu.Root>
      <DropdownMenu.Trigger asChild>{children}</DropdownMenu.Trigger>
      <DropdownMenu.Content align="end" className="w-80">
        <Way
          icon={<Icons.Pencil />}
          way="build"
          onSelect={() => void navigate({ to: '/note-templates/new' })}
        />
        <DropdownMenu.Separator />
        <Way
          icon={<Icons.Upload />}
          way="example"
          onSelect={() => void navigate({ to: '/note-templates/from-example' })}
        />
        {hasSorvantaAccount && (
          <>
            <DropdownMenu.Separator />
            <Way
              icon={<Icons.ShieldCheck />}
              way="sorvanta"
              isNew={isImportBadgeVisible}
              onSelect={() => {
                markSorvantaImportOpened()
                void navigate({ to: '/note-templates/from-sorvanta' })
              }}
            />
          </>
        )}
      </DropdownMenu.Content>
    </DropdownMenu.Root>
  )
}

type WayProps = {
  icon: ReactElement
  way: 'build' | 'example' | 'sorvanta'
  isNew?: boolean
  onSelect: () => void
}

const Way = ({ icon, way, isNew = false, onSelect }: WayProps) => (
  <DropdownMenu.Item selected={way === 'sorvanta'} onSelect={onSelect}>
    <DropdownMenu.ItemLeading>{icon}</DropdownMenu.ItemLeading>
    <DropdownMenu.ItemContent>
      <DropdownMenu.ItemTitle>
        {t(`noteTemplates.routeMenu.${way}Title`)}{' '}
        {isNew && (
          <Badge size="xs" color="brand">
            {t('common.new')}
          </Badge>
        )}
      </DropdownMenu.ItemTitle>
      <DropdownMenu.ItemDescription>
        {t(`noteTemplates.routeMenu.${way}Description`)}
      </DropdownMenu.ItemDescription>
    </DropdownMenu.ItemContent>
  </DropdownMenu.Item>
)
