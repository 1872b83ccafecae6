import type { ReactNode } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import { Badge } from '@/components/kit/status/badge'
import { Dialog } from '@/components/kit/overlays/dialog'
import { ProductLogo } from '@/components/kit/foundations/product-logo'

const optionsVariants = tv({
  base: 'grid gap-4',
  variants: { columns: { one: '', two: 'md:grid-cols-2', three: 'lg:grid-cols-3' } },
})

type SetupDialogHeaderProps = {
  eyebrow: string
  title: string
  subtitle?: ReactNode
  /** By this id the dialog says what describes it. */
  subtitleId?: string
}

type SetupDialogFrameProps = SetupDialogHeaderProps &
  Required<VariantProps<typeof optionsVariants>> & {
    hint: string
    /** The buttons at the end of the dialog, the cancelling one first. */
    actions: ReactNode
    /** The option cards. */
    children: ReactNode
  }

/** What a dialog holds that sets something up: a title, cards to choose from, a hint and the way on. */
export const SetupDialogFrame = ({ hint, actions, columns, children, ...header }: SetupDialogFrameProps) => (
  <div data-slot="setup-dialog-frame" className="flex flex-col gap-6">
    <SetupDialogHeader {...header} />
    <div data-slot="setup-dialog-options" className={optionsVariants({ columns })}>
      {children}
    </div>
    <div
      data-slot="setup-dialog-footer"
      className="flex flex-col gap-4 sm:flex-row sm:items-center sm:justify-between"
    >
      <p className="text-sm text-base-foreground-muted">{hint}</p>
      <div className="flex shrink-0 flex-col-reverse gap-2 sm:flex-row">{actions}</div>
    </div>
  </div>
)

export const SetupDialogHeader = ({ eyebrow, title, subtitle, subtitleId }: SetupDialogHeaderProps) => (
  <Dialog.Header>
    <div className="flex flex-col-reverse gap-4 sm:flex-row sm:items-center sm:justify-between">
      <Badge size="sm" appearance="outline" color="default">
        {eyebrow}
      </Badge>
      <ProductLogo height={28} alt="" className="self-start" />
    </div>
    <Dialog.Title className="border-none pb-0 text-2xl">{title}</Dialog.Title>
    {subtitle && <Dialog.Description id={subtitleId}>{subtitle}</Dialog.Description>}
  </Dialog.Header>
)
