import { useCallback, useEffect, useRef, useState } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { visitCommunity } from '#communities/opening/visitCommunity.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { setFollowed } from '#people/relations/listRelationActions.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Menu } from '#ui/layers/Menu.tsx';
import type { MenuItem, MenuItems } from '#ui/layers/MenuPopup.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { liveScreenShareService } from '../../shares/liveScreenShareService.ts';
import { shareStream } from '../../shares/shareStream.ts';
import { liveBroadcasterName, liveTitle } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { refreshStreams } from './refreshStreams.ts';
import type { ShownShare } from './StreamCover.tsx';

/** One menu for all cards: to the person, to their community, and to others. `onLeave` runs before it leads elsewhere. */
export function useStreamMenu(onLeave?: () => void) {
  const { t } = liveNowText.useTexts();
  const shell = useShell();
  const [open, setOpen] = useState<{ share: ShownShare; anchor: Element }>();

  const openMenu = useCallback((share: ShownShare, anchor: Element) => setOpen({ share, anchor }), []);

  /** Over a stream they would lie on its chat. The filters bring a community back as well. */
  const offers = useRef<AbortController>(undefined);
  useEffect(() => () => offers.current?.abort(), []);

  async function hide(communityId: string) {
    offers.current ??= new AbortController();
    const until = offers.current.signal;
    const answer = await liveScreenShareService.hideLiveCommunity(communityId);
    if (!answer.ok) return pushFailure(answer.error);
    refreshStreams(shell);
    pushToast(t('card.communityHidden'), 'success', undefined, {
      label: t('card.undo'),
      until,
      async onSelect() {
        const undone = await liveScreenShareService.unhideLiveCommunity(communityId);
        if (undone.ok) refreshStreams(shell);
        else pushFailure(undone.error, 'unhideRefusal');
      },
    });
  }

  function listItems(share: ShownShare): MenuItems {
    const { id, broadcasterUserId: userId, communityId, broadcasterUsername: username } = share;
    const displayName = liveBroadcasterName(share);
    const isFollowed = shell.use(followedUsers).getSnapshot().includes(userId);
    const isMember = shell.use(communityStore).find(communityId) !== undefined;
    const follow: MenuItem = {
      icon: isFollowed ? 'eyeOff' : 'eye',
      label: t(isFollowed ? 'card.unfollowAria' : 'card.followAria', { name: displayName }),
      onSelect: () => setFollowed(shell, userId, !isFollowed),
    };
    return [
      {
        icon: 'user',
        label: t('card.openProfile'),
        onSelect() {
          onLeave?.();
          void openProfile(shell, userId, { displayName, username });
        },
      },
      ...(userId === shell.userId ? [] : [follow]),
      {
        icon: 'usersThree',
        label: t('card.openCommunity'),
        onSelect() {
          onLeave?.();
          void (isMember ? openCommunity : visitCommunity)(shell, communityId);
        },
      },
      {
        icon: 'eyeOff',
        label: t('card.hideCommunity'),
        onSelect: () => hide(communityId),
      },
      { icon: 'share', label: t('card.share'), onSelect: () => void shareStream(id, t) },
    ];
  }
  const [items, label] = open ? [listItems(open.share), t('card.menu', { title: liveTitle(open.share, t) })] : [[], ''];
  return {
    openMenu,
    menu: <Menu anchor={open?.anchor ?? null} items={items} label={label} onClose={() => setOpen(undefined)} />,
  };
}
