/*
 * Ties the name of a usage event to the properties it carries, at compile time only. The groups
 * below are merged into `EventProperties`, whose keys are the names that `track` and
 * `captureEvent` accept and whose values decide their second argument. An event mapped to
 * `Nothing` can be sent by its name alone; the others need their object. Many fixed word lists
 * come from `./values`, so a new word is added there first. Where a property is a plain `string`,
 * the compiler can't hold a caller to any list.
 */
import type { DictationSource, Source, WidgetExpandTrigger } from '@desktop/analytics-source'
import type { ClientType, DesktopOs, OperatingSystem } from '@/utils/client-environment'
import type {
  CalendarOfferEntryPoint,
  CaptureMode,
  ChatEntryPoint,
  ChatSuggestedAction,
  DesktopDownloadSource,
  DesktopOfferEntryPoint,
  ExtensionFeature,
  ExtensionOfferEntryPoint,
  HeadsetWarningMoment,
  MicPermissionSource,
  TabCaptureFailure,
  TabCaptureOutcome,
  UploadRejectionReason,
} from './values'

/** Sent with every event. */
export interface SuperProperties {
  /**
   * All three are read once, when index.ts loads. `describeBrowser` registers them with the
   * product client at the start and again after a reset, which drops registered properties.
   * `sendWebHit` adds only `client_type` of them to a web hit.
   */
  client_type: ClientType
  os: OperatingSystem
  app_version: string
}

/** What events say of the person whom they are about. */
export interface PersonProperties {
  /**
   * A number, so `writeHit` puts it under `upn.account_age_days`; the words and flags beside it go
   * under `up.`.
   */
  account_age_days: number
  referral_source?: string
  templates_count_bucket?: string
  sessions_count_bucket?: string
  client_type: ClientType
  app_version: string
  has_extension: boolean
  /**
   * The key must be given even without a version. A null reaches the product client as it is,
   * while `writeHit` leaves nulls out of a web hit.
   */
  extension_version: string | null
}

/**
 * Every usage event and what it carries: identifiers, counts, buckets and listed words. Never a name, a note
 * or a word of a transcript. What is not named in this file does not leave the page.
 */
export interface EventProperties
  extends AccountEvents, SetupEvents, SessionEvents, NoteEvents, AssistantEvents, ExtensionEvents {}

/**
 * `EventArguments` looks for `undefined` to make the properties optional. An earlier time still
 * needs the empty place before it: `track('logout', undefined, time)`.
 */
type Nothing = undefined

type LoginMethod = 'password' | 'google' | 'sorvanta' | 'quillmere' | 'browser'
/**
 * `method` is any string here, so a word outside `LoginMethod` compiles for a failure but not for
 * `login_completed`.
 */
type FailedSignIn = { method: string; reason: string }

interface AccountEvents {
  page_view: { route_name: string; is_authenticated: boolean }
  /**
   * Null and undefined are both accepted, but the key itself is required: an empty object doesn't
   * compile.
   */
  sign_up_started: { referral_source: string | null | undefined }
  sign_up_failed: FailedSignIn
  login_completed: { method: LoginMethod }
  login_failed: FailedSignIn
  logout: Nothing
  password_reset_requested: Nothing
  account_deleted: { reason: string }
  team_setup_started: Nothing
  team_invitation_viewed: { state: string }
  referral_invitation_sent: Nothing
  feedback_submitted: { category: string; has_attachment: boolean }
}

interface SetupEvents {
  desktop_app_download_started: { os: DesktopOs; source: DesktopDownloadSource }
  desktop_app_first_opened: Nothing
  desktop_app_opened: Nothing
  desktop_update_required_shown: { minimum_version: string | null; is_authenticated: boolean }
  desktop_update_failed: {
    failure_kind: string
    failure_reason: string
    is_update_required: boolean
    user_initiated: boolean
    outside_applications_folder: boolean
    target_version: string | null
  }
  desktop_move_to_applications_failed: { is_update_required: boolean }
  onboarding_step_completed: Nothing
  mic_permission_result: { result: string; source: MicPermissionSource }
  mic_blocked_notice_shown: { cause: string; action: string; trigger: string }
  mic_recovered: { action: string }
  finish_setup_step_clicked: Nothing
  finish_setup_dismissed: Nothing
  calendar_connected: Nothing
  calendar_disconnected: Nothing
  calendar_offer_shown: { entry_point: CalendarOfferEntryPoint }
  calendar_offer_dismissed: { entry_point: CalendarOfferEntryPoint }
  desktop_offer_shown: { entry_point: DesktopOfferEntryPoint }
  desktop_offer_dismissed: { entry_point: DesktopOfferEntryPoint }
  connector_connect_started: { connector: string; entry_point: string }
  mcp_setup_url_copied: Nothing
}

/**
 * `meeting_detected` requires the app; `session_recording_stopped` takes this as `Partial`, so
 * there both fields may be missing.
 */
export interface MeetingAppProperties {
  meeting_app: string
  /** Only when the name is known. */
  meeting_app_name?: string
}

interface SessionFacts {
  visit_id: number
  /** Null for a visit whose type was never chosen. */
  session_type: string | null
  participant_mode: string
}
/**
 * Intersections give one flat object: `visit_id`, `session_type`, `participant_mode` and `source`
 * stand side by side. `source` must be one of the shared `Source` words, unlike the free string in
 * `PatientSuggestion`.
 */
type SessionAction = SessionFacts & { source: Source }
type PatientSuggestion = { candidate_count: number; source: string; surface: string }

interface SessionEvents {
  meeting_detected: MeetingAppProperties & {
    action: string
    from_scheduled_visit: boolean
    /**
     * May be missing but not null.
     */
    visit_id?: number
  }
  patient_added: Nothing
  patient_suggestion_accepted: PatientSuggestion & { kind: 'new_patient' | 'existing' }
  patient_suggestion_dismissed: PatientSuggestion
  patient_linked: { surface: string; patient_created_link_inline: boolean }
  patient_unlinked: { surface: string }
  patient_list_sorted: { sort: string }
  session_created: SessionAction & {
    is_scheduled_future: boolean
    from_calendar: boolean
    capture_mode: CaptureMode
  }
  session_recording_started: SessionAction & {
    /**
     * The compiler doesn't tie this to the minutes below: either may be sent without the other.
     */
    started_on_time?: boolean
    minutes_after_scheduled_start?: number
  }
  session_paused: SessionAction
  session_resumed: SessionAction
  session_recording_interrupted: SessionAction & { reason: string; seconds_into_recording: number }
  session_recording_stopped: SessionAction &
    Partial<MeetingAppProperties> & {
      recording_duration_seconds: number
      reason: string
      /** Null when another page recorded. */
      quiet_seconds: number | null
      /**
       * Null and 0 differ: `writeHit` drops a null but writes 0, since it tests for null and
       * undefined and not for falsy values.
       */
      reconnect_count: number | null
      call_held_seconds?: number
    }
  session_completed: SessionAction
  /**
   * Not built on `SessionFacts`, so the session's type and participant mode aren't carried here.
   */
  session_deleted: {
    visit_id: number
    had_recording: boolean
    time_since_creation_seconds: number
    source: Source
    reason: string
  }
  session_trashed: { visit_id: number }
  session_restored: { visit_id: number }
  transcript_exported: { visit_id: number }
  recording_upload_started: {
    recording_kind?: string
    /**
     * A range in words instead of the exact size. The caller makes it, and any string compiles.
     */
    size_bucket: string
    duration_bucket: string
    is_replace: boolean
  }
  recording_upload_rejected: { reason: UploadRejectionReason }
  /**
   * `start` is the only stage accepted; reporting a failure of another stage means widening this
   * type.
   */
  recording_upload_failed: { stage: 'start'; reason: string }
  dictation_completed: {
    cleanup_applied: boolean
    duration_seconds: number
    /** "auto" when none is fixed. */
    language: string
    source: DictationSource
  }
  widget_expanded: { trigger: WidgetExpandTrigger }
  telehealth_share_prompted: { visit_id: number }
  telehealth_share_granted: { visit_id: number }
  telehealth_share_failed: { visit_id: number; reason: string }
  telehealth_browser_unsupported: { browser: string }
  telehealth_speaker_mode_started: { browser: string }
  telehealth_headset_warning_shown: { moment: HeadsetWarningMoment }
}

/**
 * `note_id` can't be null here, so these events need a note that already has an id. The generation
 * events build on `NoteGenerationFacts` instead.
 */
interface NoteFacts {
  visit_id: number
  note_id: number
}
interface NoteGenerationFacts {
  /**
   * Carried by the started, completed, failed and cancelled events alike, so a start can be
   * matched with its end if the caller passes the same id.
   */
  generation_id: string
  visit_id: number
}

interface NoteEvents {
  manual_note_added: { visit_id: number; source: Source }
  /**
   * `template_id` may be null here, whereas the completed and failed generation events say 0 for
   * no template. Queries over both have to treat the two alike.
   */
  note_template_selected: { visit_id: number; template_kind: string; template_id: number | null }
  note_generation_started: NoteGenerationFacts & {
    template_kind: string
    is_regeneration: boolean
    transcript_duration_seconds: number
  }
  note_generation_completed: NoteGenerationFacts & {
    /** Null when nothing was stored. */
    note_id: number | null
    /**
     * In milliseconds, unlike the durations in seconds elsewhere in these events.
     */
    generation_latency_ms: number
    section_count: number
    /** Null when the stored note could not be read. */
    is_empty: boolean | null
    /** 0 when none. */
    template_id: number
    template_kind: string
  }
  note_generation_failed: NoteGenerationFacts & {
    /** 0 when none. */
    template_id: number
    error_code: string
    template_kind: string
  }
  note_generation_cancelled: NoteGenerationFacts & { reason: string }
  note_section_edited: NoteFacts & {
    editor: 'body' | 'sections'
    template_kind: string
    /** Missing where the note is one text. */
    sections_changed?: number
    change_ratio_bucket: string
  }
  note_translated: NoteFacts & { target_language: string }
  note_annotation_created: NoteFacts & { target: string }
  /**
   * The instruction is described by a length bucket only; its text has no place here.
   */
  note_edit_proposed: NoteFacts & { target: string; edit_count: number; instruction_length_bucket: string }
  note_edits_applied: NoteFacts & { accepted_count: number; rejected_count: number; adjusted_count: number }
  note_edit_failed: NoteFacts & { target: string; error_type: string }
  note_edit_accepted: NoteFacts & { op: string; bulk: boolean }
  note_edit_rejected: NoteFacts & { op: string; bulk: boolean }
  /** `revision_number` is 0 when unknown. */
  note_revision_restored: NoteFacts & { revision_number: number }
  template_created: { template_id: number; method: string }
  template_updated: { template_id: number }
  template_deleted: { template_id: number }
}

interface AssistantEvents {
  chat_suggested_action_clicked: { chat_id: number | null; action_type: ChatSuggestedAction }
  chat_think_toggled: { depth: string }
  chat_evidence_toggled: { enabled: boolean }
  chat_file_attached: { source: string; file_type: string; size_bucket: string }
  chat_file_failed: { stage: 'upload'; reason: string; file_type: string }
  chat_opened: { chat_type: string; entry_point: ChatEntryPoint; is_new: boolean; position?: number }
  sidebar_patient_clicked: { patient_chat_count: number | null; group_was_open: boolean }
  sidebar_patient_toggled: { action: 'collapse' | 'expand'; patient_chat_count: number | null }
}

/**
 * Null is allowed but the key isn't optional, so a sender has to say that the platform is unknown.
 */
type WithPlatform = { platform: string | null }

interface ExtensionEvents {
  extension_offer_shown: { entry_point: ExtensionOfferEntryPoint }
  extension_offer_clicked: { entry_point: ExtensionOfferEntryPoint }
  extension_install_modal_opened: { entry_point: ExtensionOfferEntryPoint }
  extension_installed_detected: Nothing
  extension_pinned: Nothing
  extension_feature_used: { feature: ExtensionFeature }
  /**
   * `reason` isn't bound to `outcome`: a `failed` without a reason compiles, and so does a
   * `succeeded` with one. The caller keeps them consistent.
   */
  extension_tab_capture_result: {
    outcome: TabCaptureOutcome
    reason?: TabCaptureFailure
    visit_id?: number
  }
  // The extension sends the rest; the page passes them on with their own time.
  extension_prompt_shown: WithPlatform & { prompt: string }
  extension_prompt_closed: { prompt: string; how: string }
  extension_start_requested: WithPlatform & { trigger: string; flow: string }
  extension_start_failed: WithPlatform & { reason: string }
  extension_app_opened: WithPlatform
  extension_popup_opened: { view: string; opened_by: string }
}
