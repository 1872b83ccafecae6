import { useState } from 'react'
import { Button, type ButtonProps } from '@/components/kit/actions/button'
import { SignOutDialog, type SignOutTarget } from './sign-out-dialog'

type SignOutButtonProps = Pick<ButtonProps, 'size' | 'PrefixIcon' | 'children'> & SignOutTarget

/** The way out for somebody who can't go on. */
export function SignOutButton({ wayBack, ...button }: SignOutButtonProps) {
  const [isAsking, setAsking] = useState(false)
  return (
    <>
      <Button variant="secondary" onClick={() => setAsking(true)} {...button} />
      <SignOutDialog open={isAsking} onOpenChange={setAsking} wayBack={wayBack} />
    </>
  )
}
