import { visitDetailSchema, type VisitDetail } from '@/services/visits/records'

/** For tests: a visit as the client reads it. */
export const visitDetail = (changes: Partial<VisitDetail> = {}): VisitDetail => ({
  ...visitDetailSchema.parse({
    id: 12,
    userId: 1,
    name: 'Follow-up',
    patientId: 7,
    patient: { id: 7, firstName: 'Rosa', lastName: 'Lind' },
    visitType: 'in_person',
    noteTemplateId: null,
    status: 'in_progress',
    startDate: '2031-05-04T09:30:00.000Z',
    endDate: null,
    duration: 0,
    createdAt: '2031-05-04T09:00:00.000Z',
    updatedAt: '2031-05-04T09:00:00.000Z',
    personalNotes: null,
  }),
  ...changes,
})
