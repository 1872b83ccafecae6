import { createRoute, Outlet, retainSearchParams } from '@tanstack/react-router'
import { z } from 'zod'
import { guestPage, screen } from '@/routes/load-screens'
import { rootRoute } from '@/routes/root'
import { dropped } from '@/routes/search-params'
import { emailAddressSchema } from '@/utils/texts/email-address'
import { GuestPending } from './-components/guest-pending'
import { entryBrandSchema } from './-components/layout/entry-brands'
import { QuillmereHandoffPage } from './auth/quillmere/handoff/page'
import { SorvantaHandoffPage } from './auth/sorvanta/handoff/page'
import { guardGuestPages } from './guard-guest-pages'
import { LoginPage } from './login/page'
import { ResetLinkError } from './reset-password/link-error'

const guestSearch = z.object({
  redirect: z.string().optional().catch(''),
  client: dropped(z.literal('desktop')),
  from: dropped(entryBrandSchema),
  /** Given by the desktop application, which takes no session back without it or a yes. */
  state: dropped(z.string()),
})

const publicGuestLayoutRoute = createRoute({
  getParentRoute: () => rootRoute,
  id: '/(public)/_guest',
  validateSearch: guestSearch,
  search: { middlewares: [retainSearchParams(['client', 'from', 'state'])] },
  beforeLoad: ({ location, search }) => guardGuestPages(location, search),
  component: Outlet,
})

const getParentRoute = () => publicGuestLayoutRoute

/** Mails lead to these, and their files come after the first one. */
const pending = { pendingComponent: GuestPending, pendingMs: 300 }

/** The partner whose account the sign-in is for. */
const partnerSearch = z.object({ link: dropped(z.literal('quillmere')) })

const publicGuestLoginPageRoute = createRoute({
  getParentRoute,
  path: '/login',
  validateSearch: partnerSearch,
  component: LoginPage,
})

const publicGuestRegisterPageRoute = createRoute({
  getParentRoute,
  path: '/register',
  component: guestPage('RegisterPage'),
  ...pending,
})

const publicGuestForgotPasswordPageRoute = createRoute({
  getParentRoute,
  path: '/forgot-password',
  validateSearch: partnerSearch,
  component: guestPage('ForgotPasswordPage'),
  ...pending,
})

const publicGuestResetPasswordPageRoute = createRoute({
  getParentRoute,
  path: '/reset-password',
  validateSearch: z.object({ token: z.string().min(1), email: emailAddressSchema() }),
  component: guestPage('ResetPasswordPage'),
  ...pending,
  errorComponent: ResetLinkError,
})

const publicGuestTeamInvitationsAcceptPageRoute = createRoute({
  getParentRoute,
  path: '/team-invitations/accept',
  validateSearch: z.object({ token: dropped(z.string()) }),
  component: screen('TeamInvitationPage'),
  ...pending,
})

const handoffSearch = z.object({ code: dropped(z.string()), redirectTo: dropped(z.string()) })

const publicGuestAuthSorvantaHandoffPageRoute = createRoute({
  getParentRoute,
  path: '/auth/sorvanta/handoff',
  validateSearch: handoffSearch,
  component: SorvantaHandoffPage,
})

const publicGuestAuthQuillmereHandoffPageRoute = createRoute({
  getParentRoute,
  path: '/auth/quillmere/handoff',
  validateSearch: handoffSearch,
  component: QuillmereHandoffPage,
})

export const guestRoutes = publicGuestLayoutRoute.addChildren({
  publicGuestLoginPageRoute,
  publicGuestRegisterPageRoute,
  publicGuestForgotPasswordPageRoute,
  publicGuestResetPasswordPageRoute,
  publicGuestTeamInvitationsAcceptPageRoute,
  publicGuestAuthSorvantaHandoffPageRoute,
  publicGuestAuthQuillmereHandoffPageRoute,
})
