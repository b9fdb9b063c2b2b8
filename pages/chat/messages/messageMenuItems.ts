import { reportDialog } from '#communities/menus/menuServices.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { systemText } from '#shell/notices/systemText.ts';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { reportChannelEmojis } from '../emoji/reportChannelEmojis.ts';
import type { MessagePlace } from '../history/channelMessages.ts';
import { postLinkClient } from '../links/postLinkClient.ts';

/* What menus offer for a message wherever it is shown. */

/** The address that everybody can open, if the message has one. */
export const copyLink = ({ id, communityId, channelId }: MessagePlace): MenuItem => ({
  icon: 'link',
  label: systemText('context.copyMessageReference'),
  async onSelect() {
    const link = await postLinkClient.resolveCanonicalPostUrl(communityId, channelId, id);
    await copyWithNotice(link, systemText('system.messageReferenceCopied'));
  },
});

export function report(
  shell: Shell,
  place: MessagePlace,
  { authorId, body }: { readonly authorId: string; readonly body: string },
): MenuItem[] {
  const { use, dialogs, userId } = shell;
  const dialog = use(reportDialog);
  if (!dialog || authorId === userId) return [];
  const { id: targetId, ...channel } = place;
  const target = { ...channel, targetType: 'message' as const, targetId, authorId, label: body };
  const onSelect = () => void dialogs.open(dialog, { target });
  return [{ icon: 'flag', label: systemText('context.reportMessage'), onSelect }, ...reportChannelEmojis(shell, body)];
}
