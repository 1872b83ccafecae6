import { Icons } from './icons'
import { useIsDark } from './use-is-dark'

/** The small product logo of notification cards. */
export function AppLogo({ className }: { className?: string }) {
  return useIsDark() ? (
    <img src={`${import.meta.env.BASE_URL}logo-white-small.svg`} alt="" className={className} />
  ) : (
    <Icons.NotchLogoIcon className={className} />
  )
}
