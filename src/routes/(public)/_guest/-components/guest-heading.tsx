import { IconBox } from '@/components/kit/status/icon-box'
import type { Icon } from '@/components/kit/foundations/icons'

export const GuestHeading = ({ icon: HeadingIcon, title }: { icon: Icon; title: string }) => (
  <div className="flex items-center gap-3">
    <IconBox aria-hidden className="size-11 rounded-md border border-base-border">
      <HeadingIcon className="size-6" />
    </IconBox>
    <h1 className="text-2xl font-semibold">{title}</h1>
  </div>
)
