import * as accountService from './account-api'
import { linkQuillmereAccount, openQuillmereSession, openSession } from './session-api'

/** Signing in takes two legs: the account service says who it is, the backend opens the session. */
export const authApi = { ...accountService, openSession }

/** The partner's health records hand their users over with a code of their own. */
export const quillmereAuthApi = { openSession: openQuillmereSession, linkAccount: linkQuillmereAccount }
