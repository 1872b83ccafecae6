import { z } from 'zod'
import { NAME_MAX_LENGTH, requiredTextSchema } from '@/config/forms/form-fields'
import { t } from '@/i18n'
import { newEmailSchema } from '@/services/users'
import { TEAM_ROLE, teamRoleSchema } from '@/services/users/records'
import { normalizeEmail } from '@/utils/texts/email-address'

// Built when their form is created, so that the messages are in the language of that moment.

export const teamNameSchema = z.object({ name: requiredTextSchema })

export const teamInviteSchema = () => z.object({ email: newEmailSchema(), role: teamRoleSchema })

export const teamBaaFormSchema = () =>
  z.object({
    legalName: z.string().trim().min(1, t('teams.payment.baa.legalNameRequired')).max(NAME_MAX_LENGTH),
    baaAccepted: z.boolean().refine(Boolean, t('teams.payment.baa.required')),
  })

/** A new clinic and whom it invites. The owner needs no invitation, and nobody needs two. */
export const teamSetupFormSchema = (ownerEmail?: string) =>
  z.object({
    name: z.string().trim().min(1, t('teams.setup.nameRequired')).max(NAME_MAX_LENGTH),
    invitations: z
      .array(z.object({ email: newEmailSchema().or(z.literal('')), role: teamRoleSchema }))
      .superRefine((rows, context) => {
        const owner = normalizeEmail(ownerEmail ?? '')
        const listed = new Set<string>()
        for (const [index, row] of rows.entries()) {
          const email = normalizeEmail(row.email)
          if (!email) continue
          const path = [index, 'email']
          if (email === owner) context.addIssue({ code: 'custom', path, message: t('teams.setup.ownEmail') })
          else if (listed.has(email))
            context.addIssue({ code: 'custom', path, message: t('teams.setup.duplicateEmail') })
          else listed.add(email)
        }
      }),
  })

export type TeamSetupDraft = z.infer<ReturnType<typeof teamSetupFormSchema>>

export const DEFAULT_TEAM_INVITATION: TeamSetupDraft['invitations'][number] = {
  email: '',
  role: TEAM_ROLE.clinician,
}

export const EMPTY_TEAM_SETUP_FORM: TeamSetupDraft = { name: '', invitations: [DEFAULT_TEAM_INVITATION] }
