import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { z } from 'zod'
import { readRecord } from '@/config/backend/answers'
import { apiClient } from '@/config/backend/api'
import { env } from '@/config/environment/env'
import { createQueryKeys } from '@/config/queries/query-keys'
import { useMe } from '@/services/users'
import { isAuxRenderer } from '@/utils/client-environment'
import { toBootSettings } from './boot-settings'
import { giveUpSupportChat, isSupportChatEnabled, presentSupportChat, shutdownSupportChat } from './messenger'

/** Proves to the messenger that the backend knows this user. */
const identitySchema = z.object({ intercomUserHash: z.string() })

const identityKeys = createQueryKeys('intercom', { identity: null })

/** On a developer's machine everybody is a visitor without a name. */
const isAnonymous = env.APP_ENV === 'local'

/** Keeps the support messenger in step with who is signed in. Mounted once behind every signed-in page. */
export function useSupportChatIdentity(hidesLauncher: boolean) {
  const isWanted = isSupportChatEnabled && !isAuxRenderer()
  const { data: user } = useMe()
  const { data: proof, isError } = useQuery({
    queryKey: identityKeys.identity,
    queryFn: ({ signal }) => readRecord(identitySchema, apiClient.get('intercom/identity', { signal })),
    enabled: isWanted,
    staleTime: Infinity,
  })

  useEffect(() => {
    if (!isWanted || !user) return
    if (!proof && !isAnonymous) {
      if (isError) giveUpSupportChat()
      return
    }
    const brandColor = getComputedStyle(document.documentElement).getPropertyValue('--brand-background')
    presentSupportChat(
      toBootSettings({
        appId: env.INTERCOM_APP_ID,
        hidesLauncher,
        brandColor: brandColor.trim(),
        identity: proof && !isAnonymous ? { user, userHash: proof.intercomUserHash } : undefined,
      }),
    )
  }, [isWanted, user, proof, isError, hidesLauncher])

  useEffect(() => shutdownSupportChat, [])
}
