import { reportDialog } from '#communities/menus/menuServices.ts';
import { clipboardService } from '#core/platform/clipboardService.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { buildMessageLink } from '#shell/links/postLinkTarget.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { systemText } from '#shell/notices/systemText.ts';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { MessagePlace } from '../history/channelMessages.ts';

/* What menus offer for a message wherever it is shown. */

export async function copyWithNotice(
  text: string,
  done: 'system.messageIdCopied' | 'system.messageReferenceCopied',
): Promise<void> {
  const copied = await clipboardService.copyText(text);
  if (copied.ok) pushToast(systemText(done), 'success');
  else pushFailure(copied.error);
}

export const copyLink = ({ id: messageId, ...channel }: MessagePlace): MenuItem => ({
  icon: 'link',
  label: systemText('context.copyMessageReference'),
  onSelect: () => void copyWithNotice(buildMessageLink({ ...channel, messageId }), 'system.messageReferenceCopied'),
});

export function report(
  { use, dialogs, userId }: Shell,
  place: MessagePlace,
  { authorId, body }: { readonly authorId: string; readonly body: string },
): MenuItem[] {
  const dialog = use(reportDialog);
  if (!dialog || authorId === userId) return [];
  const { id: targetId, ...channel } = place;
  const target = { ...channel, targetType: 'message' as const, targetId, label: body };
  const onSelect = () => void dialogs.open(dialog, { target });
  return [{ icon: 'flag', label: systemText('context.reportMessage'), onSelect }];
}
