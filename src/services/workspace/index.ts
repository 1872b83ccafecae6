export { useChangeWorkspace } from './change-workspace'
export { useFinishBeforeClosing } from './finish-before-closing'
export { useFollowWorkspace } from './follow-workspace'
export { useMayRecord } from './may-record'
