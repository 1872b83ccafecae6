import type { ReactNode } from 'react'
import { Dialog } from './dialog'

type CenteredDialogHeaderProps = {
  icon: ReactNode
  title: ReactNode
  description: ReactNode
  children?: ReactNode
}

/** The header of a question or a notice: its picture and its words stand in the middle. */
export const CenteredDialogHeader = ({ icon, title, description, children }: CenteredDialogHeaderProps) => (
  <Dialog.Header className="items-center text-center">
    {icon}
    <Dialog.Title className="border-none px-8 pb-0">{title}</Dialog.Title>
    <Dialog.Description className="wrap-anywhere whitespace-pre-line">{description}</Dialog.Description>
    {children}
  </Dialog.Header>
)
