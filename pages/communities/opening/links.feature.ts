import type { Feature } from '#shell/kernel/feature.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { joinWithInviteDialog } from '../menus/menuServices.ts';
import { followIntoCommunity } from './followIntoCommunity.ts';
import { openPublicAddress } from './openPublicAddress.ts';

export const feature: Feature = {
  name: 'communityLinks',
  adds: [
    followLink('community', followIntoCommunity),
    followLink('radio', followIntoCommunity),
    followLink('podcast', followIntoCommunity),
    followLink('meeting', followIntoCommunity),
    followLink('meetingChat', followIntoCommunity),
    followLink('publicAddress', openPublicAddress),
    followLink('invite', showInvitation),
  ],
};

function showInvitation({ use, dialogs }: Shell, { code }: { code: string }): boolean {
  const dialog = use(joinWithInviteDialog);
  if (!dialog) {
    pushToast(systemText('system.linkUnavailable'), 'error');
    return false;
  }
  const open = dialogs.getSnapshot();
  const known = open.find(({ load, props }) => load === dialog && 'code' in props && props.code === code);
  if (known && known === open.at(-1)) return true;
  // Followed again, it comes to the front.
  if (known) dialogs.close(known.id);
  dialogs.open(dialog, { code });
  return true;
}
