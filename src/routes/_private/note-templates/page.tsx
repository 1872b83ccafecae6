import { getRouteApi } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import { cn } from 'tailwind-variants'
import { PageErrorState } from '@/components/frame/page-error-state'
import { Button } from '@/components/kit/actions/button'
import { MobileStickyAction, mobileStickyActionOffset } from '@/components/kit/actions/mobile-sticky-action'
import { PageHeader } from '@/components/kit/data/page-header'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import {
  groupTemplatesByScope,
  useDefaultTemplate,
  useDuplicateTemplateAction,
  useNoteTemplatesQuery,
  useSorvantaImportBadges,
  type NoteTemplate,
} from '@/services/note-templates'
import { useClinicTeam } from '@/services/teams'
import { DefaultNoteFormatSelect } from './-components/list/default-note-format-select'
import { NewTemplateMenu } from './-components/list/new-template-menu'
import { TemplateDialog, type OpenTemplateDialog } from './-components/list/template-dialogs'
import { TemplatePreviewDialog } from './-components/list/template-preview-dialog'
import { TemplatesTableSkeleton } from './-components/list/templates-table'
import { TemplatesTabs } from './-components/list/templates-tabs'
import { useTeamAccess } from './-components/use-team-access'

const route = getRouteApi('/_private/note-templates')

export function NoteTemplatesPage() {
  const { tab = 'yours', preview } = route.useSearch()
  const navigate = route.useNavigate()
  const { data: templates = [], isLoading: isListLoading, isError, refetch } = useNoteTemplatesQuery()
  const { isLoading: isTeamLoading } = useClinicTeam()
  const defaultTemplateId = useDefaultTemplate()?.id ?? null
  const teamAccess = useTeamAccess()
  const { duplicate } = useDuplicateTemplateAction()
  const [dialog, setDialog] = useState<OpenTemplateDialog | null>(null)
  useVisitedMark()

  const { personal, system } = groupTemplatesByScope(templates)
  const previewed = system.find(({ id }) => id === preview)
  const isLoading = isListLoading || isTeamLoading
  // The first-use screen has the same button.
  const isActionHidden = tab === 'yours' && !isLoading && !isError && personal.length === 0
  const open = (kind: OpenTemplateDialog['kind']) => (template: NoteTemplate) => setDialog({ kind, template })

  return (
    <>
      <PageHeader
        layout="bordered"
        title={t('noteTemplates.title')}
        subtitle={t('noteTemplates.subtitle')}
        action={
          <MobileStickyAction hiddenOnMobile={isActionHidden}>
            <NewTemplateMenu>
              <Button PrefixIcon={<Icons.Plus />}>{t('noteTemplates.newTemplate')}</Button>
            </NewTemplateMenu>
          </MobileStickyAction>
        }
      />
      {isError && templates.length === 0 ? (
        <PageErrorState message={t('common.requestError')} onRetry={() => void refetch()} />
      ) : (
        <div
          className={cn('flex grow flex-col gap-6 p-4 md:px-8', !isActionHidden && mobileStickyActionOffset)}
        >
          <DefaultNoteFormatSelect templates={templates} isLoading={isListLoading} />
          {isLoading ? (
            <TemplatesTableSkeleton />
          ) : (
            <TemplatesTabs
              tab={tab}
              onTabChange={(next) =>
                void navigate({ search: (search) => ({ ...search, tab: next }), replace: true })
              }
              templates={templates}
              defaultTemplateId={defaultTemplateId}
              teamAccess={teamAccess}
              acts={{
                onMoveToTeam: open('move'),
                onShare: open('share'),
                onDelete: open('delete'),
                onDuplicate: duplicate,
              }}
            />
          )}
        </div>
      )}
      {previewed && (
        <TemplatePreviewDialog
          template={previewed}
          templates={system}
          onSelect={(id) =>
            void navigate({ search: (search) => ({ ...search, preview: id }), replace: true })
          }
          onClose={() => void navigate({ search: (search) => ({ ...search, preview: undefined }) })}
        />
      )}
      {dialog && <TemplateDialog {...dialog} teamAccess={teamAccess} onClose={() => setDialog(null)} />}
    </>
  )
}

/** Whoever has seen this page needs no hint to it any more. */
function useVisitedMark() {
  const { isTemplatesBadgeVisible, markTemplatesVisited } = useSorvantaImportBadges()
  useEffect(() => {
    if (isTemplatesBadgeVisible) markTemplatesVisited()
  }, [isTemplatesBadgeVisible, markTemplatesVisited])
}
