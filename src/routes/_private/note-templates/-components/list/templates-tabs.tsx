import { Button } from '@/components/kit/actions/button'
import { Tabs } from '@/components/kit/data/tabs'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { t } from '@/i18n'
import { groupTemplatesByScope, type NoteTemplate } from '@/services/note-templates'
import type { TeamAccess } from '../use-team-access'
import { NewTemplateMenu } from './new-template-menu'
import { TemplateListSection } from './template-list-section'
import type { TemplateActions } from './template-row-menu'

type TemplatesTab = 'yours' | 'system'

type TemplatesTabsProps = {
  tab: TemplatesTab
  onTabChange: (tab: TemplatesTab) => void
  templates: readonly NoteTemplate[]
  defaultTemplateId: number | null
  teamAccess: TeamAccess | null
  acts: Required<Omit<TemplateActions, 'canEdit'>>
}

export function TemplatesTabs({
  tab,
  onTabChange,
  templates,
  teamAccess,
  acts,
  ...marks
}: TemplatesTabsProps) {
  const { personal, team, system } = groupTemplatesByScope(templates)
  const canManage = teamAccess?.canManage ?? false
  const shared = { ...marks, teamAccess }
  return (
    <Tabs.Root
      variant="segmented"
      value={tab}
      onValueChange={(chosen) => {
        if (chosen === 'yours' || chosen === 'system') onTabChange(chosen)
      }}
    >
      <Tabs.List aria-label={t('noteTemplates.list.tabs.label')} className="max-md:w-full">
        <Tabs.Trigger value="yours">
          <Icons.FileText />
          {t('noteTemplates.list.tabs.yours')}
        </Tabs.Trigger>
        <Tabs.Trigger value="system">
          <Icons.LayoutTemplate />
          {t('noteTemplates.list.tabs.system')}
        </Tabs.Trigger>
      </Tabs.List>
      <Tabs.Content value="yours" className="grid grid-cols-[minmax(0,1fr)] gap-8">
        {teamAccess && (
          <TemplateListSection
            {...shared}
            of="organization"
            templates={team}
            actions={{
              canEdit: canManage,
              onDuplicate: acts.onDuplicate,
              onDelete: canManage ? acts.onDelete : undefined,
            }}
            empty={<NoTeamTemplates teamAccess={teamAccess} />}
          />
        )}
        <TemplateListSection
          {...shared}
          of="yours"
          templates={personal}
          actions={{
            canEdit: true,
            onMoveToTeam: canManage ? acts.onMoveToTeam : undefined,
            onShare: teamAccess ? acts.onShare : undefined,
            onDelete: acts.onDelete,
          }}
          empty={<NoOwnTemplates />}
        />
      </Tabs.Content>
      <Tabs.Content value="system">
        <TemplateListSection {...shared} of="system" templates={system} actions={{}} />
      </Tabs.Content>
    </Tabs.Root>
  )
}

const NoTeamTemplates = ({ teamAccess: { canManage, teamName } }: { teamAccess: TeamAccess }) => (
  <EmptyState
    fillOnMobile
    icon={Icons.FileText}
    title={t('noteTemplates.list.empty.organizationTitle')}
    description={t(
      canManage
        ? 'noteTemplates.list.empty.organizationManager'
        : 'noteTemplates.list.empty.organizationMember',
      { team: teamName },
    )}
  />
)

const NoOwnTemplates = () => (
  <EmptyState
    fillOnMobile
    primaryActionOnMobile
    icon={Icons.FileText}
    title={t('noteTemplates.list.empty.yoursTitle')}
    description={t('noteTemplates.list.empty.yoursDescription')}
    action={(variant) => (
      <NewTemplateMenu>
        <Button variant={variant} PrefixIcon={<Icons.Plus />}>
          {t('noteTemplates.newTemplate')}
        </Button>
      </NewTemplateMenu>
    )}
  />
)
