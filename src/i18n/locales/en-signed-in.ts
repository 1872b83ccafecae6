import teams from './en/teams.json'
import baa from './en/baa.json'
import notFound from './en/notFound.json'
import logout from './en/logout.json'
import buttons from './en/buttons.json'
import fileViewer from './en/fileViewer.json'
import micSetup from './en/micSetup.json'
import update from './en/update.json'
import table from './en/table.json'
import noteEditing from './en/noteEditing.json'
import noteActionsBar from './en/noteActionsBar.json'
import noteRating from './en/noteRating.json'
import noteLanguage from './en/noteLanguage.json'
import postVisitNotes from './en/postVisitNotes.json'
import visitNote from './en/visitNote.json'
import noteSectionCard from './en/noteSectionCard.json'
import dynamicNoteContent from './en/dynamicNoteContent.json'
import visits from './en/visits.json'
import whatsNew from './en/whatsNew.json'
import sidebar from './en/sidebar.json'
import patients from './en/patients.json'
import resourceCenter from './en/resourceCenter.json'
import referrals from './en/referrals.json'
import notificationPrompt from './en/notificationPrompt.json'
import settings from './en/settings.json'
import calendarResult from './en/calendarResult.json'
import connectorResult from './en/connectorResult.json'
import drivePick from './en/drivePick.json'
import home from './en/home.json'
import newVisit from './en/newVisit.json'
import storybook from './en/storybook.json'
import noteTemplates from './en/noteTemplates.json'
import weekNavigation from './en/weekNavigation.json'
import visitDetail from './en/visitDetail.json'
import notch from './en/notch.json'
import browserExtension from './en/browserExtension.json'
import widget from './en/widget.json'
import reminders from './en/reminders.json'
import feedback from './en/feedback.json'
import onboarding from './en/onboarding.json'
import dictate from './en/dictate.json'
import patientAudio from './en/patientAudio.json'
import pdf from './en/pdf.json'
import trash from './en/trash.json'
import microphone from './en/microphone.json'
import newFeatures from './en/newFeatures.json'
import tabAnnouncements from './en/tabAnnouncements.json'
import connectContinue from './en/connectContinue.json'
import chat from './en/chat.json'
import memory from './en/memory.json'
import projects from './en/projects.json'
import patientFiles from './en/patientFiles.json'
import uploadAudio from './en/uploadAudio.json'
import access from './en/access.json'
import noteAnnotations from './en/noteAnnotations.json'
import unfinishedWork from './en/unfinishedWork.json'

/** The English texts that come with the signed-in screens. */
export const SIGNED_IN_TEXTS = {
  teams,
  baa,
  notFound,
  logout,
  buttons,
  fileViewer,
  micSetup,
  update,
  table,
  noteEditing,
  noteActionsBar,
  noteRating,
  noteLanguage,
  postVisitNotes,
  visitNote,
  noteSectionCard,
  dynamicNoteContent,
  visits,
  whatsNew,
  sidebar,
  patients,
  resourceCenter,
  referrals,
  notificationPrompt,
  settings,
  calendarResult,
  connectorResult,
  drivePick,
  home,
  newVisit,
  storybook,
  noteTemplates,
  weekNavigation,
  visitDetail,
  notch,
  browserExtension,
  widget,
  reminders,
  feedback,
  onboarding,
  dictate,
  patientAudio,
  pdf,
  trash,
  microphone,
  newFeatures,
  tabAnnouncements,
  connectContinue,
  chat,
  memory,
  projects,
  patientFiles,
  uploadAudio,
  access,
  noteAnnotations,
  unfinishedWork,
}
