import './ask-before-closing'

export { forgetLostWords, losesWords, tellOfLostWords } from './lost-words'
export { finishInOtherWindows, useFinishForOtherWindows } from './other-windows'
export {
  finishWork,
  registerUnfinishedWork,
  unfinishedWork,
  useUnfinishedWork,
  workLostBy,
  type WorkKind,
} from './register'
export { useTellShellOfUnfinishedWork } from './tell-shell'
