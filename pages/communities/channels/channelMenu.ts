import { clipboardService } from '#core/platform/clipboardService.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { muteChannel } from '#shell/menus/menuServices.ts';
import { notificationPolicy } from '#shell/navigation/badgeFacts.ts';
import { systemText } from '#shell/notices/systemText.ts';
import type { MenuItem, MenuItems } from '#ui/layers/MenuPopup.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { WorkspaceChannel } from '../records/workspaceCommunity.ts';

/** What a channel offers wherever it is listed. */
export function listChannelMenu({ use }: Shell, { id, name }: WorkspaceChannel): MenuItems {
  const items: MenuItem[] = [];
  const mute = use(muteChannel);
  const isMuted = use(notificationPolicy).getSnapshot().mutedChannelIds.includes(id);
  if (mute) {
    items.push({
      icon: 'bell',
      label: systemText(isMuted ? 'context.unmuteChannel' : 'context.muteChannel'),
      onSelect() {
        mute(id, !isMuted);
        pushToast(systemText(isMuted ? 'system.contextUnmuted' : 'system.contextMuted', { name }), 'success');
      },
    });
  }
  return [...items, { icon: 'copy', label: systemText('context.copyChannelId'), onSelect: () => void copyId(id) }];
}

async function copyId(channelId: string): Promise<void> {
  const copied = await clipboardService.copyText(channelId);
  if (copied.ok) pushToast(systemText('system.channelIdCopied'), 'success');
  else pushToast(copied.reason, 'error');
}
