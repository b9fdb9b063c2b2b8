import { isReleaseFeatureEnabled } from './releaseManifest.ts';

/** Whether this release has anything that people listen to by themselves. */
export const isAudioOffered = isReleaseFeatureEnabled('radio') || isReleaseFeatureEnabled('podcasts');
