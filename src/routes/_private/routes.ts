import { createRoute, redirect, stripSearchParams } from '@tanstack/react-router'
import { z } from 'zod'
import { readChatAhead, screen } from '@/routes/load-screens'
import { dateRange, dropped, listPage, positiveWholeNumber } from '@/routes/search-params'
import { visitStatusSchema, visitTypeSchema } from '@/services/visits/records'
import { PrivateLayoutRoute } from './private-layout-route'
import { settingsRoutes } from './settings/routes'
import { loadMe, requireOwnClinicTeam, requireNoClinicTeam } from './signed-in-user'

const getParentRoute = () => PrivateLayoutRoute

const PrivatePageRoute = createRoute({ getParentRoute, path: '/', component: screen('HomePage') })

/** Every unknown address. */
const PrivateSplatPageRoute = createRoute({
  getParentRoute,
  path: '/$',
  beforeLoad: () => {
    throw redirect({ to: '/' })
  },
})

const PrivateAccessRestrictedPageRoute = createRoute({
  getParentRoute,
  path: '/access-restricted',
  component: screen('AccessRestrictedPage'),
})

const PrivateCalendarPageRoute = createRoute({
  getParentRoute,
  path: '/calendar',
  validateSearch: z.object({
    patientId: dropped(positiveWholeNumber),
    schedule: dropped(z.literal('now')),
  }),
  component: screen('CalendarPage'),
})

const PrivateChatPageRoute = createRoute({
  getParentRoute,
  path: '/chat',
  validateSearch: z.object({ chatId: dropped(positiveWholeNumber), patientId: dropped(positiveWholeNumber) }),
  beforeLoad: ({ cause, search: { chatId } }) => {
    if (cause === 'enter' && chatId !== undefined) void readChatAhead(chatId)
  },
  component: screen('ChatPage'),
})

const PrivateNoteTemplatesPageRoute = createRoute({
  getParentRoute,
  path: '/note-templates',
  validateSearch: z.object({
    tab: dropped(z.enum(['yours', 'system'])),
    preview: dropped(positiveWholeNumber),
  }),
  component: screen('NoteTemplatesPage'),
})

const PrivateNoteTemplatesFromSorvantaPageRoute = createRoute({
  getParentRoute,
  path: '/note-templates/from-sorvanta',
  beforeLoad: async () => {
    const { hasSorvantaAccount } = await loadMe()
    if (!hasSorvantaAccount) throw redirect({ to: '/note-templates' })
  },
  component: screen('SorvantaImportPage'),
})

const PrivateNoteTemplatesFromExamplePageRoute = createRoute({
  getParentRoute,
  path: '/note-templates/from-example',
  component: screen('ExampleImportPage'),
})

const PrivateNoteTemplatesNewPageRoute = createRoute({
  getParentRoute,
  path: '/note-templates/new',
  validateSearch: z.object({ returnTo: dropped(z.string()) }),
  component: screen('NewNoteTemplatePage'),
})

const PrivateNoteTemplatesTemplateIdEditPageRoute = createRoute({
  getParentRoute,
  path: '/note-templates/$templateId/edit',
  component: screen('EditNoteTemplatePage'),
})

const PrivatePatientsPageRoute = createRoute({
  getParentRoute,
  path: '/patients',
  validateSearch: z.object({
    searchText: z.string().optional(),
    page: listPage,
    lastSession: dropped(dateRange),
    sessions: dropped(z.enum(['none', 'one-to-three', 'four-to-ten', 'more-than-ten'])),
    scope: dropped(z.enum(['mine', 'unassigned'])),
    mine: dropped(z.boolean()),
    sort: dropped(
      z.enum([
        'name-asc',
        'name-desc',
        'date-desc',
        'date-asc',
        'sessions-desc',
        'sessions-asc',
        'age-asc',
        'age-desc',
      ]),
    ),
    view: z.enum(['list', 'cards']).default('list').catch('list'),
  }),
  search: { middlewares: [stripSearchParams({ page: 1, view: 'list' })] },
  component: screen('PatientsPage'),
})

const PATIENT_TABS = ['sessions', 'chats', 'patient-data'] as const

/** Older links name two tabs that have since become one, or have another name. */
const patientTab = z.preprocess(
  (tab) => (tab === 'files' ? 'patient-data' : tab),
  z.enum(PATIENT_TABS).default('sessions').catch('sessions'),
)

const PrivatePatientsPatientIdPageRoute = createRoute({
  getParentRoute,
  path: '/patients/$patientId',
  params: {
    parse: ({ patientId }) => ({ patientId: z.coerce.number().parse(patientId) }),
    stringify: ({ patientId }) => ({ patientId: String(patientId) }),
  },
  validateSearch: z.object({
    tab: patientTab,
    sessionsDate: dropped(dateRange),
    sessionsPage: dropped(positiveWholeNumber),
    sessionsType: dropped(visitTypeSchema),
    chatsPage: dropped(positiveWholeNumber),
  }),
  search: { middlewares: [stripSearchParams({ tab: 'sessions' })] },
  component: screen('PatientPage'),
})

const PrivateProjectsPageRoute = createRoute({
  getParentRoute,
  path: '/projects',
  validateSearch: z.object({ page: listPage }),
  search: { middlewares: [stripSearchParams({ page: 1 })] },
  component: screen('ProjectsPage'),
})

const PrivateProjectsProjectIdPageRoute = createRoute({
  getParentRoute,
  path: '/projects/$projectId',
  params: {
    parse: ({ projectId }) => ({ projectId: z.coerce.number().parse(projectId) }),
    stringify: ({ projectId }) => ({ projectId: String(projectId) }),
  },
  component: screen('ProjectPage'),
})

const PrivateResourceCenterPageRoute = createRoute({
  getParentRoute,
  path: '/resource-center',
  component: screen('ResourceCenterPage'),
})

const PrivateTeamNewPageRoute = createRoute({
  getParentRoute,
  path: '/team/new',
  beforeLoad: requireNoClinicTeam,
  component: screen('NewTeamPage'),
})

const PrivateTeamConfirmPageRoute = createRoute({
  getParentRoute,
  path: '/team/confirm',
  beforeLoad: requireNoClinicTeam,
  component: screen('ConfirmTeamPage'),
})

const PrivateTeamReadyPageRoute = createRoute({
  getParentRoute,
  path: '/team/ready',
  beforeLoad: requireOwnClinicTeam,
  component: screen('TeamReadyPage'),
})

const PrivateTrashPageRoute = createRoute({
  getParentRoute,
  path: '/trash',
  validateSearch: z.object({ page: listPage }),
  search: { middlewares: [stripSearchParams({ page: 1 })] },
  component: screen('TrashPage'),
})

const PrivateVisitsPageRoute = createRoute({
  getParentRoute,
  path: '/visits',
  validateSearch: z.object({
    searchText: z.string().optional(),
    page: listPage,
    date: dropped(dateRange),
    patient: dropped(z.enum(['linked', 'not-linked'])),
    status: dropped(z.array(visitStatusSchema).min(1)),
  }),
  search: { middlewares: [stripSearchParams({ page: 1 })] },
  component: screen('VisitsPage'),
})

const PrivateVisitsVisitIdPageRoute = createRoute({
  getParentRoute,
  path: '/visits/$visitId',
  validateSearch: z.object({ noteId: z.coerce.number().optional() }),
  component: screen('VisitPage'),
})

const PrivateVisitsVisitIdSessionPageRoute = createRoute({
  getParentRoute,
  path: '/visits/$visitId/session',
  component: screen('SessionPage'),
})

export const privateRoutes = PrivateLayoutRoute.addChildren({
  PrivatePageRoute,
  PrivateSplatPageRoute,
  PrivateAccessRestrictedPageRoute,
  PrivateCalendarPageRoute,
  PrivateChatPageRoute,
  PrivateNoteTemplatesPageRoute,
  PrivateNoteTemplatesFromSorvantaPageRoute,
  PrivateNoteTemplatesFromExamplePageRoute,
  PrivateNoteTemplatesNewPageRoute,
  PrivateNoteTemplatesTemplateIdEditPageRoute,
  PrivatePatientsPageRoute,
  PrivatePatientsPatientIdPageRoute,
  PrivateProjectsPageRoute,
  PrivateProjectsProjectIdPageRoute,
  PrivateResourceCenterPageRoute,
  PrivateTeamNewPageRoute,
  PrivateTeamConfirmPageRoute,
  PrivateTeamReadyPageRoute,
  PrivateTrashPageRoute,
  PrivateVisitsPageRoute,
  PrivateVisitsVisitIdPageRoute,
  PrivateVisitsVisitIdSessionPageRoute,
  PrivateSettingsLayoutRoute: settingsRoutes,
})
