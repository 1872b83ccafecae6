export { markNewFeaturesSeen, skipNewFeaturesAnnouncement, useShouldShowNewFeatures } from './new-features'
export { useWhatsNew } from './whats-new'
