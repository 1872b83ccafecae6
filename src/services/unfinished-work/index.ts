import './ask-before-closing'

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
