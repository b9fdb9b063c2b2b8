import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { type FirstLaunchPurpose, normalizePurposeIds } from '#core/settings/firstLaunchPlan.ts';
import type { FirstAction } from '#shell/navigation/navigationServices.ts';

const FIRST_LAUNCH_ACTION_IDS: readonly FirstAction[] = [
  'feed',
  'messages',
  'communities',
  'create-community',
  'add-friend',
];

const PURPOSE_ACTION_PRIORITY: Readonly<Record<FirstLaunchPurpose, readonly FirstAction[]>> = {
  friends: ['add-friend', 'messages', 'feed', 'communities', 'create-community'],
  communities: ['communities', 'create-community', 'feed', 'messages', 'add-friend'],
  gaming: ['communities', 'messages', 'feed', 'add-friend', 'create-community'],
  work: ['messages', 'communities', 'feed', 'add-friend', 'create-community'],
  creator: ['communities', 'create-community', 'feed', 'messages', 'add-friend'],
};

const offeredBy: Readonly<Record<FirstAction, readonly Parameters<typeof isReleaseFeatureEnabled>[0][]>> = {
  feed: ['feed'],
  messages: ['directMessages'],
  communities: ['textCommunities', 'discoveryMarketplace'],
  'create-community': ['textCommunities'],
  'add-friend': ['friends'],
};

/** What one could do first, the best for one's purposes before the others. What comes first for any of them goes first. */
export function listFirstLaunchActions(purposeIds: readonly FirstLaunchPurpose[]): readonly FirstAction[] {
  const purposes = normalizePurposeIds(purposeIds);
  const rankOf = (action: FirstAction) =>
    Math.min(...purposes.map(purpose => PURPOSE_ACTION_PRIORITY[purpose].indexOf(action)));
  const ranked = purposes.length
    ? FIRST_LAUNCH_ACTION_IDS.toSorted((a, b) => rankOf(a) - rankOf(b))
    : FIRST_LAUNCH_ACTION_IDS;
  return ranked.filter(action => offeredBy[action].some(feature => isReleaseFeatureEnabled(feature)));
}
