import './ask-before-closing'

export {
  finishWork,
  registerUnfinishedWork,
  unfinishedWork,
  useUnfinishedWork,
  workLostBy,
  type WorkKind,
} from './register'
export { useTellShellOfUnfinishedWork } from './tell-shell'
