import type { CurrentUser } from '@/services/users'

/** Who asks, as the messenger names it. Without an identity it takes a visitor without a name. */
export type BootSettings = ReturnType<typeof toBootSettings>

type Facts = {
  appId: string | undefined
  hidesLauncher: boolean
  brandColor: string
  identity?: { user: Pick<CurrentUser, 'id' | 'name' | 'emailAddress' | 'createdAt'>; userHash: string }
}

export const toBootSettings = ({ appId, hidesLauncher, brandColor, identity }: Facts) => ({
  app_id: appId,
  hide_default_launcher: hidesLauncher,
  ...(brandColor && { action_color: brandColor, background_color: brandColor }),
  ...(identity && toIdentityFields(identity)),
})

function toIdentityFields({ user, userHash }: NonNullable<Facts['identity']>) {
  const createdAt = Math.floor(Date.parse(user.createdAt) / 1000)
  return {
    user_id: String(user.id),
    name: user.name,
    email: user.emailAddress,
    user_hash: userHash,
    ...(Number.isFinite(createdAt) && { created_at: createdAt }),
  }
}
