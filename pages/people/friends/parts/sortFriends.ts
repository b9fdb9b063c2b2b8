import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import type { FriendRecord } from '../../relations/friendState.ts';

/** Who is here first, and among those the favourites, whose ids are given. */
export function sortFriends(friends: readonly FriendRecord[], favorites: readonly string[], locale: UiLanguageCode) {
  const { compare } = new Intl.Collator(getUiLanguageTag(locale));
  const rankOf = ({ userId, status }: FriendRecord) =>
    Number(status === 'offline') * 2 - Number(favorites.includes(userId));
  return friends.toSorted((one, other) => rankOf(one) - rankOf(other) || compare(one.displayName, other.displayName));
}
