import './ask-before-closing'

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
