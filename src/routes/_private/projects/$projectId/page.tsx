import { getRouteApi, Link } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import { cn } from 'tailwind-variants'
import { PageErrorState } from '@/components/frame/page-error-state'
import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Skeleton } from '@/components/kit/status/skeleton'
import { MemoryCard } from '@/components/memory/memory-card'
import { isRefusal } from '@/config/backend/api'
import { t } from '@/i18n'
import { useProjectQuery, useUpdateProjectMemory, type Project } from '@/services/projects'
import { keepWordsOfClosedPage } from '@/services/unfinished-work'
import { ProjectFormDialog } from '../-components/project-form-dialog'

const route = getRouteApi('/_private/projects/$projectId')

export function ProjectPage() {
  const { projectId } = route.useParams()
  const { data: project, isPending, error, refetch } = useProjectQuery(projectId)
  return (
    <div className="mx-auto grid w-full max-w-3xl grid-cols-[minmax(0,1fr)] content-start gap-6 p-4 md:p-8">
      <Button
        asChild
        variant="tertiary"
        size="sm"
        className={cn('justify-self-start', project && 'max-md:hidden')}
      >
        <Link to="/projects">
          <Icons.ChevronLeft />
          {t('projects.detail.back')}
        </Link>
      </Button>
      {project ? (
        <LoadedProject key={project.id} project={project} readAgain={() => void refetch()} />
      ) : isPending ? (
        <div role="status" aria-busy aria-label={t('projects.title')} className="grid gap-6">
          <Skeleton className="h-9 w-64 max-w-full" />
          <Skeleton className="h-40 rounded-xl" />
        </div>
      ) : isRefusal(error) ? (
        <ClosedProject />
      ) : (
        <PageErrorState message={t('common.requestError')} onRetry={() => void refetch()} />
      )}
    </div>
  )
}

function ClosedProject() {
  useEffect(() => void keepWordsOfClosedPage(), [])
  return (
    <p role="alert" className="text-sm text-danger-foreground-subtle">
      {t('projects.detail.notFound')}
    </p>
  )
}

function LoadedProject({ project, readAgain }: { project: Project; readAgain: () => void }) {
  const [isEditing, setEditing] = useState(false)
  const { mutateAsync: updateMemory, isPending } = useUpdateProjectMemory()
  return (
    <>
      <div className="flex items-center gap-2">
        <IconButton
          asChild
          icon={<Icons.ArrowLeft />}
          aria-label={t('projects.detail.back')}
          className="md:hidden"
        >
          <Link to="/projects" />
        </IconButton>
        <h1 className="min-w-0 font-source-serif text-3xl wrap-anywhere italic">{project.name}</h1>
        <IconButton
          icon={<Icons.Pencil />}
          aria-label={t('projects.edit.title')}
          onClick={() => {
            // Another window may have changed it.
            readAgain()
            setEditing(true)
          }}
        />
      </div>
      <MemoryCard
        title={t('memory.projectTitle')}
        emptyDescription={t('memory.projectEmpty')}
        memory={project.memory}
        isSaving={isPending}
        onStartEditing={readAgain}
        onSave={(edited, shown) => updateMemory({ place: project.id, edit: { shown, edited } })}
      />
      <ProjectFormDialog open={isEditing} onClose={() => setEditing(false)} project={project} />
    </>
  )
}
