import type { ReactNode } from 'react'
import { Dialog } from '@/components/kit/overlays/dialog'

export const EndStepHeader = ({
  icon,
  title,
  description,
}: {
  icon: ReactNode
  title: string
  description: string
}) => (
  <Dialog.Header className="items-center text-center">
    {icon}
    <Dialog.Title className="border-none px-8 pb-0">{title}</Dialog.Title>
    <Dialog.Description>{description}</Dialog.Description>
  </Dialog.Header>
)
