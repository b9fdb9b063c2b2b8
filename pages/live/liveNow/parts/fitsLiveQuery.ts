import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import type { LiveNowFilters } from '#creator/directory/liveNowRecords.ts';
import type { LiveShareSession } from '../../shares/liveShare.ts';

/**
 * Whether what members share among themselves fits what somebody looks for: the directory knows publishers only.
 */
export function fitsLiveQuery(
  share: LiveShareSession,
  { search, category, language, followingOnly }: LiveNowFilters,
  followedIds: readonly string[],
): boolean {
  const { title, applicationName, broadcasterDisplayName, broadcasterUsername, communityName, channelName } = share;
  const words = [title, applicationName, broadcasterDisplayName, broadcasterUsername, communityName, channelName];
  const said = toPlainLetters(words.join(' '));
  const wanted = toPlainLetters(search.trim()).split(/\s+/);
  const isOfCategory = category === null || category === 'communities' || category === share.category;
  const isInLanguage = language === '' || language === share.languageCode;
  const isFollowed = !followingOnly || followedIds.includes(share.broadcasterUserId);
  return isOfCategory && isFollowed && isInLanguage && wanted.every(word => said.includes(word));
}
