import { memo, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { FriendRecord } from '../../relations/friendState.ts';
import { MoreWhenNear } from '../MoreWhenNear.tsx';
import { FriendCard } from './FriendCard.tsx';
import { FriendsSection } from './FriendsSection.tsx';

interface FriendGroupsProps {
  /** In the order in which they are shown. */
  friends: readonly FriendRecord[];
  /** Their ids. */
  favorites: readonly string[];
  /** What they were looked for by: then it matters less whether they are here. */
  query: string;
  isToWrite: boolean;
}

/** As many as most windows show. The others follow when the end of these comes near the view. */
const drawnAtOnce = 16;

/** Friends by their faces. */
export const FriendGroups = memo(({ friends, favorites, query, isToWrite }: FriendGroupsProps) => {
  const { t } = useTranslation('profile');
  const [seen, setSeen] = useState({ query, most: drawnAtOnce });
  // Each search begins at its top, so a key never waits for the hundreds that somebody scrolled through before.
  const most = seen.query === query ? seen.most : drawnAtOnce;
  const drawn = friends.slice(0, most);
  const isAway = ({ status }: FriendRecord) => status === 'offline';
  const away = friends.filter(isAway).length;
  const groups = query
    ? [{ title: t('friends.yours'), count: friends.length, people: drawn, away: false }]
    : [
        { title: t('friends.online'), count: friends.length - away, people: drawn.filter(one => !isAway(one)) },
        { title: t('friends.offline'), count: away, people: drawn.filter(isAway), away: true },
      ];
  return (
    <>
      {groups
        .filter(({ people }) => people.length > 0)
        .map(({ people, ...group }) => (
          // Whoever is here keeps their face on the screen when a search begins or ends.
          <FriendsSection key={group.away ? 'away' : 'here'} {...group}>
            {people.map(friend => (
              <FriendCard
                key={friend.userId}
                friend={friend}
                isFavorite={favorites.includes(friend.userId)}
                isToWrite={isToWrite}
              />
            ))}
          </FriendsSection>
        ))}
      {most < friends.length && (
        <MoreWhenNear key={`${most} ${query}`} onNear={() => setSeen({ query, most: most + drawnAtOnce })} />
      )}
    </>
  );
});
