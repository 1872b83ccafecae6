import { BrandMark } from '@/components/kit/foundations/brand-mark'

/** The product mark at work, and what it is working on. */
export const WorkingView = ({ text }: { text: string }) => (
  <div role="status" className="flex flex-col items-center gap-6 text-center">
    <BrandMark isThinking className="size-16" />
    <p className="text-lg text-base-foreground-muted">{text}</p>
  </div>
)
