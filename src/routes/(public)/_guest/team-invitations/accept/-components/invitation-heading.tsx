import { Badge } from '@/components/kit/status/badge'

export const InvitationHeading = ({ badge, title }: { badge: string; title: string }) => (
  <>
    <Badge appearance="outline" className="bg-base-background">
      {badge}
    </Badge>
    <h1 className="text-3xl font-semibold text-balance">{title}</h1>
  </>
)
