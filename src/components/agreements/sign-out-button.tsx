import { Button, type ButtonProps } from '@/components/kit/actions/button'
import { useLogoutMutation, useSignOut } from '@/services/auth'

/** The way out for somebody who can't go on. This page forgets the user also when the backend can't be told. */
export function SignOutButton(props: Pick<ButtonProps, 'size' | 'PrefixIcon' | 'children'>) {
  const logout = useLogoutMutation()
  const signOut = useSignOut()
  // Handlers that are passed to the call would be dropped when this button disappears meanwhile.
  const leave = () => logout.mutateAsync().then(signOut, signOut)
  return <Button variant="secondary" isLoading={logout.isPending} onClick={leave} {...props} />
}
