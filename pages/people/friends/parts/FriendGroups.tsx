import { memo, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { FriendRecord } from '../../relations/friendState.ts';
import { MoreWhenNear } from '../MoreWhenNear.tsx';
import { FriendCard } from './FriendCard.tsx';
import { PeopleSection } from './PeopleSection.tsx';

interface FriendGroupsProps {
  /** In the order in which they are shown. */
  friends: readonly FriendRecord[];
  /** Their ids. */
  favorites: readonly string[];
  /** These are the ones who were looked for: whether they are here matters less. */
  isSearch: boolean;
  isToWrite: boolean;
}

/** As many as most windows show. The others follow when the end of these comes near the view. */
const drawnAtOnce = 24;

/** Friends by their faces. */
export const FriendGroups = memo(({ friends, favorites, isSearch, isToWrite }: FriendGroupsProps) => {
  const { t } = useTranslation('profile');
  const [most, setMost] = useState(drawnAtOnce);
  const drawn = friends.slice(0, most);
  const isAway = ({ status }: FriendRecord) => status === 'offline';
  const away = friends.filter(isAway).length;
  const groups = isSearch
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
          <PeopleSection key={group.away ? 'away' : 'here'} {...group}>
            {people.map(friend => (
              <FriendCard
                key={friend.userId}
                friend={friend}
                isFavorite={favorites.includes(friend.userId)}
                isToWrite={isToWrite}
              />
            ))}
          </PeopleSection>
        ))}
      {most < friends.length && <MoreWhenNear key={most} onNear={() => setMost(most + drawnAtOnce)} />}
    </>
  );
});
