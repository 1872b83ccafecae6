import { useMutation } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Card } from '@/components/kit/status/card'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

export function ConnectContinueSignInAgainView({ onSignInAgain }: { onSignInAgain: () => Promise<void> }) {
  const signInAgain = useMutation({ mutationFn: onSignInAgain })
  return (
    <ConnectCard
      icon={<Icons.ShieldCheck className="size-8 text-brand-ring" />}
      title={t('connectContinue.reauth.title')}
      body={t('connectContinue.reauth.body')}
    >
      <Button isLoading={signInAgain.isPending} onClick={() => signInAgain.mutate()}>
        {t('connectContinue.reauth.action')}
      </Button>
    </ConnectCard>
  )
}

export const ConnectContinueInvalidView = () => (
  <ConnectCard
    icon={<Icons.TriangleAlert className="size-8 text-danger-ring" />}
    title={t('connectContinue.invalid.title')}
    body={t('connectContinue.invalid.body')}
  >
    <Button asChild>
      <Link to="/">{t('connectContinue.invalid.action')}</Link>
    </Button>
  </ConnectCard>
)

type ConnectCardProps = { icon: ReactNode; title: string; body: string; children: ReactNode }

const ConnectCard = ({ icon, title, body, children }: ConnectCardProps) => (
  <Card className="flex w-full max-w-md flex-col border border-base-border text-center">
    <span aria-hidden className="mx-auto">
      {icon}
    </span>
    <h1 className="mt-4 text-xl font-semibold">{title}</h1>
    <p className="mt-2 mb-6 text-base-foreground-muted">{body}</p>
    {children}
  </Card>
)
