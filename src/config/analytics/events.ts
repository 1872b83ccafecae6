import type { DetectedMeetingApp } from '@desktop/bridge-records'
import type { EventProperties, MeetingAppProperties } from './properties'

/** The names of all usage events; every key is its name in capitals. */
export const ANALYTICS_EVENT: { [Name in keyof EventProperties as Uppercase<Name>]: Name } = {
  // Account
  PAGE_VIEW: 'page_view',
  SIGN_UP_STARTED: 'sign_up_started',
  SIGN_UP_FAILED: 'sign_up_failed',
  LOGIN_COMPLETED: 'login_completed',
  LOGIN_FAILED: 'login_failed',
  LOGOUT: 'logout',
  PASSWORD_RESET_REQUESTED: 'password_reset_requested',
  ACCOUNT_DELETED: 'account_deleted',

  // Desktop application
  DESKTOP_APP_DOWNLOAD_STARTED: 'desktop_app_download_started',
  DESKTOP_APP_FIRST_OPENED: 'desktop_app_first_opened',
  DESKTOP_APP_OPENED: 'desktop_app_opened',
  DESKTOP_UPDATE_REQUIRED_SHOWN: 'desktop_update_required_shown',
  DESKTOP_UPDATE_FAILED: 'desktop_update_failed',
  DESKTOP_MOVE_TO_APPLICATIONS_FAILED: 'desktop_move_to_applications_failed',

  // Onboarding and setup
  ONBOARDING_STEP_COMPLETED: 'onboarding_step_completed',
  MIC_PERMISSION_RESULT: 'mic_permission_result',
  MIC_BLOCKED_NOTICE_SHOWN: 'mic_blocked_notice_shown',
  MIC_RECOVERED: 'mic_recovered',
  FINISH_SETUP_STEP_CLICKED: 'finish_setup_step_clicked',
  FINISH_SETUP_DISMISSED: 'finish_setup_dismissed',
  CALENDAR_CONNECTED: 'calendar_connected',
  CALENDAR_OFFER_SHOWN: 'calendar_offer_shown',
  CALENDAR_OFFER_DISMISSED: 'calendar_offer_dismissed',
  DESKTOP_OFFER_SHOWN: 'desktop_offer_shown',
  DESKTOP_OFFER_DISMISSED: 'desktop_offer_dismissed',
  CALENDAR_DISCONNECTED: 'calendar_disconnected',
  CONNECTOR_CONNECT_STARTED: 'connector_connect_started',
  MCP_SETUP_URL_COPIED: 'mcp_setup_url_copied',

  // Patients
  MEETING_DETECTED: 'meeting_detected',
  PATIENT_ADDED: 'patient_added',
  PATIENT_SUGGESTION_ACCEPTED: 'patient_suggestion_accepted',
  PATIENT_SUGGESTION_DISMISSED: 'patient_suggestion_dismissed',
  PATIENT_LINKED: 'patient_linked',
  PATIENT_UNLINKED: 'patient_unlinked',
  PATIENT_LIST_SORTED: 'patient_list_sorted',

  // Sessions and notes
  SESSION_CREATED: 'session_created',
  SESSION_RECORDING_STARTED: 'session_recording_started',
  SESSION_PAUSED: 'session_paused',
  SESSION_RESUMED: 'session_resumed',
  SESSION_RECORDING_INTERRUPTED: 'session_recording_interrupted',
  SESSION_RECORDING_STOPPED: 'session_recording_stopped',
  MANUAL_NOTE_ADDED: 'manual_note_added',
  NOTE_TEMPLATE_SELECTED: 'note_template_selected',
  NOTE_GENERATION_STARTED: 'note_generation_started',
  NOTE_GENERATION_COMPLETED: 'note_generation_completed',
  NOTE_GENERATION_FAILED: 'note_generation_failed',
  NOTE_GENERATION_CANCELLED: 'note_generation_cancelled',
  NOTE_SECTION_EDITED: 'note_section_edited',
  NOTE_TRANSLATED: 'note_translated',
  NOTE_ANNOTATION_CREATED: 'note_annotation_created',
  NOTE_EDIT_PROPOSED: 'note_edit_proposed',
  NOTE_EDITS_APPLIED: 'note_edits_applied',
  NOTE_EDIT_FAILED: 'note_edit_failed',
  NOTE_EDIT_ACCEPTED: 'note_edit_accepted',
  NOTE_EDIT_REJECTED: 'note_edit_rejected',
  NOTE_REVISION_RESTORED: 'note_revision_restored',
  TRANSCRIPT_EXPORTED: 'transcript_exported',
  SESSION_COMPLETED: 'session_completed',
  SESSION_DELETED: 'session_deleted',
  SESSION_TRASHED: 'session_trashed',
  SESSION_RESTORED: 'session_restored',
  RECORDING_UPLOAD_REJECTED: 'recording_upload_rejected',
  RECORDING_UPLOAD_STARTED: 'recording_upload_started',
  RECORDING_UPLOAD_FAILED: 'recording_upload_failed',

  // Assistant chat
  CHAT_SUGGESTED_ACTION_CLICKED: 'chat_suggested_action_clicked',
  CHAT_THINK_TOGGLED: 'chat_think_toggled',
  CHAT_EVIDENCE_TOGGLED: 'chat_evidence_toggled',
  CHAT_FILE_ATTACHED: 'chat_file_attached',
  CHAT_FILE_FAILED: 'chat_file_failed',
  CHAT_OPENED: 'chat_opened',
  SIDEBAR_PATIENT_CLICKED: 'sidebar_patient_clicked',
  SIDEBAR_PATIENT_TOGGLED: 'sidebar_patient_toggled',

  // Desktop overlays and templates
  DICTATION_COMPLETED: 'dictation_completed',
  WIDGET_EXPANDED: 'widget_expanded',
  TEMPLATE_CREATED: 'template_created',
  TEMPLATE_UPDATED: 'template_updated',
  TEMPLATE_DELETED: 'template_deleted',

  // Telehealth capture
  TELEHEALTH_SHARE_PROMPTED: 'telehealth_share_prompted',
  TELEHEALTH_SHARE_GRANTED: 'telehealth_share_granted',
  TELEHEALTH_SHARE_FAILED: 'telehealth_share_failed',
  TELEHEALTH_BROWSER_UNSUPPORTED: 'telehealth_browser_unsupported',
  TELEHEALTH_SPEAKER_MODE_STARTED: 'telehealth_speaker_mode_started',
  TELEHEALTH_HEADSET_WARNING_SHOWN: 'telehealth_headset_warning_shown',

  // Teams, referrals, feedback
  TEAM_SETUP_STARTED: 'team_setup_started',
  TEAM_INVITATION_VIEWED: 'team_invitation_viewed',
  REFERRAL_INVITATION_SENT: 'referral_invitation_sent',
  FEEDBACK_SUBMITTED: 'feedback_submitted',

  // Browser extension
  EXTENSION_OFFER_SHOWN: 'extension_offer_shown',
  EXTENSION_OFFER_CLICKED: 'extension_offer_clicked',
  EXTENSION_INSTALL_MODAL_OPENED: 'extension_install_modal_opened',
  EXTENSION_INSTALLED_DETECTED: 'extension_installed_detected',
  EXTENSION_PINNED: 'extension_pinned',
  EXTENSION_FEATURE_USED: 'extension_feature_used',
  EXTENSION_TAB_CAPTURE_RESULT: 'extension_tab_capture_result',
  EXTENSION_PROMPT_SHOWN: 'extension_prompt_shown',
  EXTENSION_PROMPT_CLOSED: 'extension_prompt_closed',
  EXTENSION_START_REQUESTED: 'extension_start_requested',
  EXTENSION_START_FAILED: 'extension_start_failed',
  EXTENSION_APP_OPENED: 'extension_app_opened',
  EXTENSION_POPUP_OPENED: 'extension_popup_opened',
}

export const meetingAppProperties = (app: DetectedMeetingApp): MeetingAppProperties => ({
  meeting_app: app.meetingApp,
  ...(app.meetingAppName && { meeting_app_name: app.meetingAppName }),
})
