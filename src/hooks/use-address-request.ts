import { useLocation, useNavigate } from '@tanstack/react-router'
import { useEffect, useEffectEvent } from 'react'

interface AddressRequest<Request> {
  /** Null for every other address. */
  read: (search: string) => Request | null
  /** The search without the request. */
  drop: (search: object) => object
  follow: (request: Request) => void
}

/** Does once what an address asks for, also after a sign-in: a reload or the way back must not ask again. */
export function useAddressRequest<Request>({ read, drop, follow }: AddressRequest<Request>) {
  const navigate = useNavigate()
  const search = useLocation({ select: ({ searchStr }) => searchStr })
  const onChange = useEffectEvent((current: string) => {
    const request = read(current)
    if (request === null) return
    void navigate({ to: '.', search: drop, hash: '', replace: true })
    follow(request)
  })
  useEffect(() => onChange(search), [search])
}
