import type { ReactNode } from 'react'
import { EmptyState } from '@/components/kit/status/empty-state'
import { Icons } from '@/components/kit/foundations/icons'
import { PageHeader } from '@/components/kit/data/page-header'

/** Stands at the address of a page that is still to be built. */
export const PagePlaceholder = ({ title, action }: { title: string; action?: ReactNode }) => (
  <div className="mx-auto flex w-full max-w-5xl grow flex-col gap-6 px-4 pb-8 sm:px-8">
    <PageHeader title={title} action={action} />
    <StillToBeBuilt />
  </div>
)

const StillToBeBuilt = () => (
  <EmptyState icon={Icons.Wrench} title="This page is still being built" className="w-full" />
)
