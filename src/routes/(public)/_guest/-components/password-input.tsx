import { useState, type ComponentProps } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Input } from '@/components/kit/forms/input'

export function PasswordInput(props: ComponentProps<typeof Input>) {
  const [isVisible, setIsVisible] = useState(false)
  const toggle = () => setIsVisible(!isVisible)
  return (
    <Input
      placeholder="••••••••"
      {...props}
      type={isVisible ? 'text' : 'password'}
      right={
        <IconButton
          size="sm"
          icon={isVisible ? <Icons.Eye /> : <Icons.EyeOff />}
          aria-label="Show password"
          aria-pressed={isVisible}
          // The field keeps the focus, and the cursor its place.
          onMouseDown={(event) => {
            event.preventDefault()
            toggle()
          }}
          onKeyDown={(event) => {
            if (event.key !== 'Enter' && event.key !== ' ') return
            event.preventDefault()
            toggle()
          }}
        />
      }
    />
  )
}
