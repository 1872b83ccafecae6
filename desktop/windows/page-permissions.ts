import type { Session } from 'electron'

type PermissionSession = Pick<Session, 'setPermissionRequestHandler' | 'setPermissionCheckHandler'>

/**
 * The platform asks nobody: without an answer of ours it would give the microphone and notifications also to a site
 * that the main window has left for.
 */
export function allowOwnPagesAlone(session: PermissionSession, isOwn: (address: string) => boolean) {
  session.setPermissionRequestHandler((_page, _permission, answer, { requestingUrl }) =>
    answer(isOwn(requestingUrl)),
  )
  session.setPermissionCheckHandler((_page, _permission, origin, { requestingUrl = origin }) =>
    isOwn(requestingUrl),
  )
}
