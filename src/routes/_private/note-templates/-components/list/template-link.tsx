import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { TEMPLATE_SCOPE, type NoteTemplate } from '@/services/note-templates'

type TemplateLinkProps = { template: NoteTemplate; className?: string; children: ReactNode }

/** A system template opens over the list, any other in the editor, which knows whether it may be changed. */
export const TemplateLink = ({ template, ...rest }: TemplateLinkProps) =>
  template.scope === TEMPLATE_SCOPE.SYSTEM ? (
    <Link to="/note-templates" search={{ tab: 'system', preview: template.id }} {...rest} />
  ) : (
    <Link to="/note-templates/$templateId/edit" params={{ templateId: String(template.id) }} {...rest} />
  )
