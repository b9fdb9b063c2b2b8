import type { NotificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { systemText } from '#shell/notices/systemText.ts';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';

/** Lets members hear of every message in a community or a channel; nothing where it is muted. */
export function listHearing(
  policy: NotificationPolicyStateService,
  community: WorkspaceCommunity,
  channel?: WorkspaceChannel,
): MenuItem[] {
  const { mutedCommunityIds, mutedChannelIds, levels } = policy.getSnapshot();
  const { id, name } = channel ?? community;
  if (mutedCommunityIds.includes(community.id) || mutedChannelIds.includes(id)) return [];
  // Of news everybody hears who hasn't chosen otherwise.
  const usual = channel?.type === 'announcement' ? 'all' : levels[community.id];
  const hearsAll = (levels[id] ?? usual) === 'all';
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
