import { Skeleton } from '@/components/kit/status/skeleton'
import { useNow } from '@/hooks/use-now'
import { t } from '@/i18n'
import { useMe } from '@/services/users'
import { greetingOf } from './greeting'

export function HomeGreeting() {
  const { data: user } = useMe()
  const now = useNow()
  if (!user) return <Skeleton className="h-9 w-72 max-w-full" />
  const { key, name } = greetingOf(user, now)
  return <h1 className="ph-no-capture text-2xl font-semibold md:text-3xl">{t(key, { name })}</h1>
}
