import { useMemo } from 'react';
import { favoriteFriends } from '#people/friends/favoriteFriends.ts';
import { friendService } from '#people/relations/friendService.ts';
import type { FriendRecord } from '#people/relations/friendState.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';

/** The friends who aren't in the community yet: the favourites first. Nobody moves when they come or go. */
export function useGuests({ members }: WorkspaceCommunity): readonly FriendRecord[] {
  const friends = useShellValue(
    shell => shell.use(friendService),
    state => state.friends,
  );
  const favorites = useShellValue(shell => shell.use(favoriteFriends));
  return useMemo(() => {
    const inside = new Set(members.map(({ userId }) => userId));
    const guests = friends.filter(({ userId }) => !inside.has(userId));
    const isFavorite = ({ userId }: FriendRecord) => favorites.includes(userId);
    return [...guests.filter(isFavorite), ...guests.filter(guest => !isFavorite(guest))];
  }, [friends, favorites, members]);
}
