export {
  ACCESS_RESTRICTED_PATH,
  BAA_COVERAGE,
  getBaaCoverage,
  isAccessRestrictedPath,
  isBaaBlocking,
} from './baa-coverage'
export { isPageOfRecordedVisit, readRecordedVisit, rememberRecordedVisit } from './recorded-visit'
export { useIsCoveredByBaa } from './use-is-covered-by-baa'
export {
  hasEveryAgreement,
  needsBaaAcceptance,
  needsMissingAgreements,
  needsTermsAcceptance,
  withClinicBaaCovered,
} from './due-agreements'
export {
  AGREEMENT_SURFACE,
  useDownloadAcceptedBaa,
  useRecordBaaAcceptance,
  useRecordTermsAcceptance,
} from './accept'
