/** Codes whose status is not the usual 409 ("the state does not allow it"). */
const STATUS_OF_CODE: Record<string, number> = {
  unauthenticated: 401,
  invalid_credentials: 401,
  forbidden: 403,
  agreement_required: 403,
  account_deleted: 403,
  email_linked_to_partner: 403,
  two_factor_required: 403,
  calendar_grant_claim_forbidden: 403,
  connector_grant_claim_forbidden: 403,
  team_invitation_email_mismatch: 403,
  chat_patient_forbidden: 403,
  not_found: 404,
  team_invitation_not_found: 404,
  upload_not_found: 404,
  sorvanta_custom_mode_not_found: 404,
  upload_too_large: 413,
  chat_payload_too_large: 413,
  csrf_mismatch: 419,
  validation_failed: 422,
  Invalid_turnstile_token_exception: 422,
  invalid_password_reset_token: 422,
  baa_confirmation_required: 422,
  invalid_picker_handoff_code: 422,
  calendar_event_not_linkable: 422,
  file_not_readable: 422,
  source_too_long: 422,
  template_not_recognised: 422,
  upload_type_mismatch: 422,
  context_too_long: 422,
  chat_request_invalid: 422,
  speech_provider_unavailable: 424,
  too_many_requests: 429,
  ai_service_rate_limited: 429,
  too_many_concurrent_chats: 429,
  run_limit_reached: 429,
  spend_cap_reached: 429,
  maintenance: 503,
  quillmere_login_unavailable: 503,
  sorvanta_custom_modes_unavailable: 503,
  upload_storage_unavailable: 503,
  model_unavailable: 503,
}

/**
 * Messages by field name. Each name holds a list, so one field can carry several; `invalid` puts
 * exactly one in each.
 */
export type Fields = Record<string, string[]>

/**
 * What a caller leaves out falls back: the status to that of the code, the message to null in the
 * answer, fields and headers to empty records.
 */
type Details = { status?: number; message?: string; fields?: Fields; headers?: Record<string, string> }

/** Thrown by an endpoint; the envelope around it turns it into the error answer. */
export class Refusal extends Error {
  readonly status: number
  readonly code: string
  /**
   * Null when no message was given. The inherited `message` then holds the code instead, so the
   * answer reads this field to keep the two cases apart.
   */
  readonly text: string | null
  readonly fields: Fields
  readonly headers: Record<string, string>

  constructor(code: string, { status, message, fields, headers }: Details = {}) {
    super(message ?? code)
    // A status given by the caller wins over the table: `not_found` alone answers 404, with `{
    // status: 410 }` it answers 410.
    this.status = status ?? statusOfCode(code)
    this.code = code
    this.text = message ?? null
    this.fields = fields ?? {}
    this.headers = headers ?? {}
  }

  toResponse(): Response {
    const error = { code: this.code, message: this.text, fields: this.fields }
    return Response.json({ error }, { status: this.status, headers: this.headers })
  }
}

export function statusOfCode(code: string): number {
  // `upload_too_large` gives 413; a code without an entry, such as `already_signed`, gives 409.
  return STATUS_OF_CODE[code] ?? 409
}

/**
 * The `never` type tells TypeScript that nothing after a call runs, so a check that ends in
 * `refuse` narrows the types below it.
 */
export function refuse(code: string, details?: Details): never {
  throw new Refusal(code, details)
}

/** `invalid({ name: 'Enter a name.' })` answers 422 with the marked fields. */
export function invalid(fields: Record<string, string>): never {
  const lists = Object.fromEntries(Object.entries(fields).map(([name, text]) => [name, [text]]))
  return refuse('validation_failed', { message: 'Check the marked fields.', fields: lists })
}
