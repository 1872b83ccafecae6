/** For tests: a user as the backend sends them, with no more than it must. */
export const storedUser = (changes: object = {}) => ({
  id: 4,
  name: 'Daniel Brandt',
  email_address: 'clinician@demo.example',
  created_at: '2031-05-04T09:30:00.000Z',
  referral_source: null,
  last_visit_duration: null,
  default_note_template_id: null,
  templates_count: 0,
  total_visits_count: 0,
  onboarding_completed: true,
  ...changes,
})
