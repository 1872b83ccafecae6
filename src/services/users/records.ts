import { z } from 'zod'
import { emailAddressSchema } from '@/utils/texts/email-address'

export const WEEK_START = { sunday: 'sunday', monday: 'monday' } as const
export const weekStartSchema = z.enum(WEEK_START)
export type WeekStart = z.infer<typeof weekStartSchema>

/** In the order of pickers and lists. */
export const TEAM_ROLE = {
  owner: 'owner',
  clinical_admin: 'clinical_admin',
  clinician: 'clinician',
  it_admin: 'it_admin',
} as const
export const teamRoleSchema = z.enum(TEAM_ROLE)
export type TeamRole = z.infer<typeof teamRoleSchema>

/** An individual is a team of one person. */
export const TEAM_KIND = { individual: 'individual', clinic: 'clinic' } as const
export const teamKindSchema = z.enum(TEAM_KIND)

/** Where the microphone permission was first granted. */
export const MIC_GRANT_SOURCE = { desktopApp: 'desktop_app', web: 'web' } as const
export type MicGrantSource = (typeof MIC_GRANT_SOURCE)[keyof typeof MIC_GRANT_SOURCE]

/** Where the Business Associate Agreement was accepted: here, or in the sibling chat product. */
export const BAA_SOURCE = { scribe: 'scribe', sorvanta: 'sorvanta' } as const

export const ONBOARDING_STEP_METHOD = {
  connected: 'connected',
  otherProvider: 'other_provider',
  installed: 'installed',
  detected: 'detected',
  alreadyAdded: 'already_added',
  download: 'download',
} as const

/** Where the user asked for the desktop download link by e-mail. */
export const DESKTOP_LINK_SOURCE = {
  finishSetup: 'finish_setup',
  mobileAppFakeDoor: 'mobile_app_fake_door',
} as const
export type DesktopLinkSource = (typeof DESKTOP_LINK_SOURCE)[keyof typeof DESKTOP_LINK_SOURCE]

export const DELETE_ACCOUNT_REASON = {
  notSatisfied: 'not_satisfied',
  tooDifficultToFigureOut: 'too_difficult_to_figure_out',
  missingFeatures: 'missing_features',
  doesNotFitMyBudget: 'does_not_fit_my_budget',
  switchingToAnotherTool: 'switching_to_another_tool',
  other: 'other',
} as const
export type DeleteAccountReason = (typeof DELETE_ACCOUNT_REASON)[keyof typeof DELETE_ACCOUNT_REASON]

// Set-up milestones come and go between releases of the backend: a value that does not fit reads as
// "not yet", because one strict field here would sign everybody out.
const nullableTimestampSchema = z.string().nullable().catch(null)
const nullableTextSchema = z.string().nullable().catch(null)
const stepMethodSchema = z.enum(ONBOARDING_STEP_METHOD).nullable().catch(null)
const flagSchema = z.boolean().catch(false)
const countSchema = z.int().nonnegative().nullish()

export const onboardingChecklistSchema = z.object({
  desktopAppCompletedAt: nullableTimestampSchema,
  desktopAppMethod: stepMethodSchema,
  browserExtensionCompletedAt: nullableTimestampSchema,
  browserExtensionMethod: stepMethodSchema,
  calendarCompletedAt: nullableTimestampSchema,
  calendarMethod: stepMethodSchema,
  mobileAppCompletedAt: nullableTimestampSchema,
})
export type OnboardingChecklist = z.infer<typeof onboardingChecklistSchema>

const EMPTY_CHECKLIST: OnboardingChecklist = onboardingChecklistSchema.parse({})

export const currentUserSchema = z.object({
  id: z.number(),
  name: z.string(),
  emailAddress: emailAddressSchema(),
  createdAt: z.string().catch(''),
  timezone: z.string().nullish(),
  weekStartsOn: weekStartSchema.catch(WEEK_START.sunday),
  referralSource: nullableTextSchema,
  memory: nullableTextSchema,

  lastVisitDuration: z.int().nullable().catch(null),
  defaultNoteTemplateId: z.number().nullable().catch(null),
  templatesCount: countSchema,
  totalVisitsCount: countSchema,
  hasRecordedVisit: flagSchema,

  /** The workspace: a clinic, or one's own. Not every backend names it. */
  teamId: z.number().nullable().catch(null),
  teamRole: teamRoleSchema.catch(TEAM_ROLE.clinician),
  teamKind: teamKindSchema.catch(TEAM_KIND.individual),
  teamName: nullableTextSchema,
  seesEveryPatient: flagSchema,
  cliniciansSeeEveryPatient: flagSchema,

  baaCovered: flagSchema,
  baaReacceptBy: nullableTimestampSchema,
  baaAcceptedAt: nullableTimestampSchema,
  baaSource: z.enum(BAA_SOURCE).nullable().catch(null),
  acceptedCurrentTerms: flagSchema,
  termsAcceptedAt: nullableTimestampSchema,

  onboardingCompleted: z.boolean(),
  onboarding: onboardingChecklistSchema.catch(EMPTY_CHECKLIST),
  requestedCalendarProvider: nullableTextSchema,
  calendarFirstConnectedAt: nullableTimestampSchema,
  desktopDownloadClickedAt: nullableTimestampSchema,
  desktopLinkEmailedAt: nullableTimestampSchema,
  desktopFirstOpenedAt: nullableTimestampSchema,
  desktopActive: flagSchema,
  micPermissionGrantedAt: nullableTimestampSchema,
  micPermissionSource: z.enum(MIC_GRANT_SOURCE).nullable().catch(null),
  extensionDetectedAt: nullableTimestampSchema,
  extensionVersion: nullableTextSchema,

  isTestingUser: flagSchema,
  hasSorvantaAccount: flagSchema,
  mcpEnabled: flagSchema,
})
export type CurrentUser = z.infer<typeof currentUserSchema>

export const entitlementsSchema = z.object({
  /** Longest session in seconds; null means no limit. */
  maxSessionSeconds: z.int().nullable(),
})
export type Entitlements = z.infer<typeof entitlementsSchema>
