import { communityStore } from '#communities/joined/communityStore.ts';
import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import type { PaletteSource } from '#shell/surfaces/paletteSources.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { communityMessagingCopy } from '../copy/communityMessagingCopy.ts';
import { listSaying } from '../list/listSaying.ts';
import { replySearch } from './replySearch.ts';

/** As many as of everything else that the palette finds. */
const most = 6;

/** Finds what was said in the threads of the person's communities. */
export const searchThreads: PaletteSource = async (query, _, shell) => {
  const { use } = shell;
  const joined = use(communityStore)
    .getSnapshot()
    .filter(community => community.currentUserMembershipUserId);
  if (!joined.length) return { ok: true, data: [] };
  const answer = await replySearch.find(query, { communityIds: joined.map(({ id }) => id) });
  if (!answer.ok) return answer;
  const blocked = use(blockedUserIds).getSnapshot();
  const channels = new Map(joined.flatMap(listWorkspaceChannels).map(channel => [channel.id, channel.name]));
  const group = communityMessagingCopy(localizationService.getLanguage(), 'threadTitle');
  const results = listSaying(answer.data, query)
    .filter(({ authorId }) => !blocked.includes(authorId))
    .slice(0, most)
    .map(({ id, body, communityId, channelId }) => ({
      id,
      group,
      label: body,
      detail: channels.get(channelId),
      start: <Icon name="chat" size={18} />,
      run: () => void openDeepLink(shell, { type: 'community', communityId, channelId, messageId: id }),
    }));
  return { ok: true, data: results };
};
