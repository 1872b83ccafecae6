/*
 * Ends the current session and leads to the sign-in page, passing the address of this page along
 * as `redirect`. The click sends the logout request first; once that settles, `switchAccount`
 * waits for `signOut` and only then navigates.
 */
import { useLocation, useNavigate } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { useLogoutMutation, useSignOut } from '@/services/auth'

/** The person signs in again with the address that was invited, and comes back here. */
export function SwitchAccountButton() {
  const redirect = useLocation({ select: ({ href }) => href })
  const navigate = useNavigate()
  const logout = useLogoutMutation()
  const signOut = useSignOut()

  const switchAccount = async () => {
    await signOut()
    await navigate({ to: '/login', search: { redirect } })
  }
  // `onSettled` runs after a failed request as well, so a logout error does not keep the visitor
  // here.
  return (
    <Button
      variant="secondary"
      isLoading={logout.isPending}
      onClick={() => logout.mutate(undefined, { onSettled: switchAccount })}
    >
      {t('teams.invitation.unavailable.signOut')}
    </Button>
  )
}
