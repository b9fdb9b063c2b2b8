import { showsUnreleased } from '#core/config/releaseManifest.ts';

/** The official check of people's age isn't part of this release. */
export const agePolicy = Object.freeze({ officialVerificationReady: showsUnreleased('ageAssurance') });
