import { linkOptions } from '@tanstack/react-router'
import type { Visit } from '@/services/visits'

export const sessionLink = ({ id }: Pick<Visit, 'id'>) =>
  linkOptions({ to: '/visits/$visitId/session', params: { visitId: String(id) } })
