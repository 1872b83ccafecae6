import { useEffect, useRef } from 'react'
import { toast } from 'sonner'
import { refresh } from '@/config/queries/query-client'
import { t } from '@/i18n'
import { refreshMe, useMe } from '@/services/users'
import { GONE_TEMPLATE_TOAST, isTemplateGone } from './gone-template'
import { templateKeys, useNoteTemplatesQuery } from './queries'

const useDefaultTemplateId = () => useMe({ select: (me) => me.defaultNoteTemplateId }).data

/**
 * The template in which the user's notes begin: null for none, undefined until it is known. One that a colleague has
 * deleted, or that stayed in a clinic which the user has left, counts as none.
 */
export function useDefaultTemplate(): { id: number; name: string | null } | null | undefined {
  const id = useDefaultTemplateId()
  // It may have been made in another window since this list was read.
  const { data, isError, isFetchedAfterMount } = useNoteTemplatesQuery({ refetchOnMount: 'always' })
  const listed = data?.find((template) => template.id === id)
  const isGone = id != null && !listed && isFetchedAfterMount && !isError
  // One of the two is old: the backend takes a deleted template out of the user's record.
  useEffect(() => {
    if (!isGone) return
    refresh(templateKeys.list)
    void refreshMe()
  }, [isGone])
  if (id === undefined) return undefined
  if (id === null || isGone) return null
  if (listed || !isFetchedAfterMount) return listed
  // Without the list the backend has to know.
  return { id, name: null }
}

/** Tells whoever's default is taken away from them why their next notes look different. */
export function useGoneDefaultTemplateNotice() {
  const id = useDefaultTemplateId()
  const known = useRef(id)
  useEffect(() => {
    const before = known.current
    known.current = id
    if (before == null || before === id) return
    void isTemplateGone(before).then(
      (isGone) => isGone && toast.warning(t('noteTemplates.defaultNoteFormatGone'), GONE_TEMPLATE_TOAST),
    )
  }, [id])
}
