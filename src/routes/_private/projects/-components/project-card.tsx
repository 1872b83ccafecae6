import { Link } from '@tanstack/react-router'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { Project } from '@/services/projects'

export const ProjectCard = ({ project }: { project: Project }) => (
  <Link
    to="/projects/$projectId"
    params={{ projectId: project.id }}
    className="grid content-start gap-2 rounded-xl border border-base-border p-4 focus-ring hover:bg-base-background-hover"
  >
    <span className="flex min-w-0 items-center gap-2">
      <Icons.Folder aria-hidden className="size-4 shrink-0 text-brand-foreground-subtle" />
      <span className="truncate font-semibold">{project.name}</span>
    </span>
    <span className="line-clamp-2 text-sm wrap-anywhere text-base-foreground-muted">
      {project.description || t('projects.card.noDescription')}
    </span>
  </Link>
)
