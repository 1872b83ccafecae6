import fileViewer from './en/fileViewer.json'
import common from './en/common.json'
import routeError from './en/routeError.json'
import baa from './en/baa.json'
import legal from './en/legal.json'
import micSetup from './en/micSetup.json'
import update from './en/update.json'
import foreignDesktopHost from './en/foreignDesktopHost.json'
import notFound from './en/notFound.json'
import form from './en/form.json'
import guestPanel from './en/guestPanel.json'
import login from './en/login.json'
import forgotPassword from './en/forgotPassword.json'
import resetPassword from './en/resetPassword.json'
import register from './en/register.json'
import logout from './en/logout.json'
import buttons from './en/buttons.json'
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
import maintenance from './en/maintenance.json'
import chat from './en/chat.json'
import memory from './en/memory.json'
import projects from './en/projects.json'
import patientFiles from './en/patientFiles.json'
import uploadAudio from './en/uploadAudio.json'
import teams from './en/teams.json'
import access from './en/access.json'
import noteAnnotations from './en/noteAnnotations.json'

/** Every English text, by namespace. */
export const EN_TRANSLATIONS = {
  fileViewer,
  common,
  routeError,
  baa,
  legal,
  micSetup,
  update,
  foreignDesktopHost,
  notFound,
  form,
  guestPanel,
  login,
  forgotPassword,
  resetPassword,
  register,
  logout,
  buttons,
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
  maintenance,
  chat,
  memory,
  projects,
  patientFiles,
  uploadAudio,
  teams,
  access,
  noteAnnotations,
}
