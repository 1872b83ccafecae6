import type { ReactNode } from 'react'
import { Dialog } from '@/components/kit/overlays/dialog'

type QuestionFrameProps = {
  title: string
  description: string
  /** The buttons, the main one last. */
  footer: ReactNode
  children?: ReactNode
}

/** How every question about the patient's voice looks. Closing its window means that the session does not start. */
export const QuestionFrame = ({ title, description, footer, children }: QuestionFrameProps) => (
  <>
    <Dialog.Header>
      <Dialog.Title>{title}</Dialog.Title>
      <Dialog.Description>{description}</Dialog.Description>
    </Dialog.Header>
    {children}
    <Dialog.Footer className="sm:items-center">{footer}</Dialog.Footer>
  </>
)
