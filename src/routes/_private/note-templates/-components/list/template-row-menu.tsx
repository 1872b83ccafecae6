import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { t } from '@/i18n'
import type { NoteTemplate } from '@/services/note-templates'
import { TemplateLink } from './template-link'

type Act = (template: NoteTemplate) => void

/** What the user may do with a template beside reading it. */
export type TemplateActions = {
  canEdit?: boolean
  onMoveToTeam?: Act
  onShare?: Act
  onDuplicate?: Act
  onDelete?: Act
}

const ITEMS = [
  { action: 'onMoveToTeam', icon: <Icons.Building2 />, label: 'noteTemplates.team.move.menuItem' },
  { action: 'onShare', icon: <Icons.Share2 />, label: 'noteTemplates.share.menuItem' },
  { action: 'onDuplicate', icon: <Icons.Copy />, label: 'noteTemplates.team.duplicate.menuItem' },
] as const

type TemplateRowMenuProps = { template: NoteTemplate; actions: TemplateActions }

export const TemplateRowMenu = ({ template, actions }: TemplateRowMenuProps) => (
  <DropdownMenu.Root modal={false}>
    <DropdownMenu.Trigger asChild>
      <IconButton
        size="sm"
        icon={<Icons.EllipsisVertical />}
        aria-label={t('noteTemplates.list.moreActionsAria', { name: template.name })}
      />
    </DropdownMenu.Trigger>
    <DropdownMenu.Content align="end" density="compact">
      <DropdownMenu.Item asChild>
        <TemplateLink template={template}>
          {actions.canEdit ? <Icons.Pencil /> : <Icons.Eye />}
          {t(actions.canEdit ? 'noteTemplates.list.menu.edit' : 'noteTemplates.list.menu.view')}
        </TemplateLink>
      </DropdownMenu.Item>
      {ITEMS.map(({ action, icon, label }) => {
        const act = actions[action]
        return (
          act && (
            <DropdownMenu.Item key={action} onSelect={() => act(template)}>
              {icon}
              {t(label)}
            </DropdownMenu.Item>
          )
        )
      })}
      {actions.onDelete && (
        <>
          <DropdownMenu.Separator />
          <DropdownMenu.Item variant="destructive" onSelect={() => actions.onDelete?.(template)}>
            <Icons.Trash2 />
            {t('noteTemplates.list.menu.delete')}
          </DropdownMenu.Item>
        </>
      )}
    </DropdownMenu.Content>
  </DropdownMenu.Root>
)
