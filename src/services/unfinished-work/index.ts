import './ask-before-closing'

export { LEAVE_TEXTS, mayLeavePage, useLeaveQuestion } from './leave-question'
export { forgetLostWords, losesWords, lossByExpiry, tellOfLostWords } from './lost-words'
export { finishInOtherWindows, useFinishForOtherWindows } from './other-windows'
export { finishWork, registerUnfinishedWork, unfinishedWork, workLostBy, type WorkKind } from './register'
export {
  forgetRefusedWords,
  keepRefusedWords,
  keepWordsOfClosedPage,
  leaveWork,
  tellOfRefusedFiles,
  useRefusedWords,
} from './refused-words'
export { useUnfinishedWork } from './use-unfinished-work'
export { useTellShellOfUnfinishedWork } from './tell-shell'
