import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { PageErrorState } from '@/components/frame/page-error-state'
import { PageHeader } from '@/components/kit/data/page-header'
import { Icons } from '@/components/kit/foundations/icons'
import { Skeleton } from '@/components/kit/status/skeleton'
import { SearchInput } from '@/components/lists/list-search-field'
import { PagedList } from '@/components/lists/paged-list'
import { usePageSearchParam } from '@/components/lists/use-page-search-param'
import { usePagedList } from '@/components/lists/use-paged-list'
import { useDebouncedValue } from '@/hooks/use-debounced-value'
import { t } from '@/i18n'
import { useProjectsQuery } from '@/services/projects'
import { ProjectCard } from './-components/project-card'
import { ProjectFormDialog } from './-components/project-form-dialog'
import { getProjectsEmptyReason, ProjectsEmptyState } from './-components/projects-empty-state'

const PROJECTS_SEARCH_DEBOUNCE_MS = 300
const SKELETON_CARDS = [1, 2, 3, 4, 5, 6]
const GRID = 'grid grid-cols-[minmax(0,1fr)] gap-4 md:grid-cols-2 xl:grid-cols-3'

export function ProjectsPage() {
  const { page, changePage, resetPage } = usePageSearchParam('/_private/projects')
  const [searchText, setSearchText] = useState('')
  const name = useDebouncedValue(searchText.trim(), PROJECTS_SEARCH_DEBOUNCE_MS)
  const [isCreating, setCreating] = useState(false)
  const list = usePagedList({ query: useProjectsQuery({ name: name || undefined, page }), page })

  function search(text: string) {
    setSearchText(text)
    if (page > 1) resetPage()
  }

  return (
    <>
      <PageHeader
        layout="bordered"
        title={t('projects.title')}
        subtitle={t('projects.intro')}
        action={
          <Button PrefixIcon={<Icons.Plus />} onClick={() => setCreating(true)}>
            {t('projects.create.button')}
          </Button>
        }
      />
      <div className="flex grow flex-col gap-4 p-4 md:px-8">
        <SearchInput value={searchText} onChange={search} placeholder={t('projects.search.placeholder')} />
        <PagedList
          list={list}
          onPageChange={(next) => changePage({ pageIndex: next - 1 })}
          skeleton={
            <div role="status" aria-busy aria-label={t('projects.title')} className={GRID}>
              {SKELETON_CARDS.map((card) => (
                <Skeleton key={card} className="h-24 rounded-xl" />
              ))}
            </div>
          }
          error={<PageErrorState message={t('common.requestError')} {...list.retry} />}
          empty={
            <ProjectsEmptyState
              reason={getProjectsEmptyReason(page, name)}
              onCreateProject={() => setCreating(true)}
              onGoToFirstPage={resetPage}
            />
          }
        >
          <div className={GRID}>
            {list.items.map((project) => (
              <ProjectCard key={project.id} project={project} />
            ))}
          </div>
        </PagedList>
      </div>
      <ProjectFormDialog open={isCreating} onClose={() => setCreating(false)} />
    </>
  )
}
