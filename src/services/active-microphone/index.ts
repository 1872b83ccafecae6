export { headsetLabelOf, MIC_LABEL_STATE, type MicLabel } from './mic-label'
export { micLabelStore, readActiveMicLabel, useMicLabel } from './mic-label-store'
