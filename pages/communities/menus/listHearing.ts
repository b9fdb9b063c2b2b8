import type { NotificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { systemText } from '#shell/notices/systemText.ts';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';

/** Lets members hear of every message in a community or a channel; nothing where it is muted. News are followed. */
export function listHearing(
  policy: NotificationPolicyStateService,
  community: WorkspaceCommunity,
  channel?: WorkspaceChannel,
): MenuItem[] {
  if (channel?.type === 'announcement') return [];
  const { mutedCommunityIds, mutedChannelIds, levels } = policy.getSnapshot();
  const { id, name } = channel ?? community;
  if (mutedCommunityIds.includes(community.id) || mutedChannelIds.includes(id)) return [];
  const hearsAll = (levels[id] ?? levels[community.id]) === 'all';
  return [
    {
      icon: 'bell',
      label: systemText('context.hearEveryMessage'),
      checked: hearsAll,
      onSelect() {
        policy.setLevel(id, hearsAll ? 'mentions' : 'all');
        pushToast(systemText(hearsAll ? 'system.hearsLess' : 'system.hearsEveryMessage', { name }), 'success');
      },
    },
  ];
}
