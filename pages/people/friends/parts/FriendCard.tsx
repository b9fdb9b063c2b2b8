import { type MouseEvent, memo } from 'react';
import { listPersonMenu } from '#communities/menus/memberMenu.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { eventPoint } from '#shell/notices/eventPoint.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { openProfile } from '../../opening/openProfile.ts';
import { writtenStatus } from '../../records/memberStatus.ts';
import { type FriendRecord, toMember } from '../../relations/friendState.ts';
import { favoriteFriends } from '../favoriteFriends.ts';
import { PersonTile } from './PersonTile.tsx';

interface FriendCardProps {
  friend: FriendRecord;
  isFavorite: boolean;
  isToWrite: boolean;
}

/** A friend, and what there is to do with them. */
export const FriendCard = memo(({ friend, isFavorite, isToWrite }: FriendCardProps) => {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const { t: tFeed } = useTranslation('feed');
  const shell = useShell();
  const { userId, displayName: name, mutualCommunityCount: count } = friend;
  const write = () => void shell.navigation.open({ view: 'directMessages', userId });
  const toggleFavorite = () => shell.use(favoriteFriends).toggle(userId);
  const favorite = t(isFavorite ? 'friends.starred' : 'friends.star');

  function openMenu(event: MouseEvent) {
    event.preventDefault();
    shell.overlays.openContextMenu(eventPoint(event), name, listPersonMenu(shell, toMember(friend)));
  }
  const star = <IconButton icon="star" size="s" label={favorite} pressed={isFavorite} onClick={toggleFavorite} />;
  return (
    <PersonTile
      person={friend}
      status={friend.status}
      says={writtenStatus(friend.statusText)}
      mark={isFavorite && star}
      quietMark={star}
      note={count > 0 ? tFeed('discover.mutual', { count }) : undefined}
      tools={
        <>
          {shell.features.screenOf('directMessages') && (
            <IconButton icon="send" size="s" label={tCommon('profile.message')} onClick={write} />
          )}
          <IconButton icon="more" size="s" label={tFeed('card.more')} aria-haspopup="menu" onClick={openMenu} />
        </>
      }
      label={isToWrite ? tFeed('homeRails.messageFriend', { name }) : undefined}
      onOpen={isToWrite ? write : () => void openProfile(shell, userId, friend)}
      onContextMenu={openMenu}
    />
  );
});
