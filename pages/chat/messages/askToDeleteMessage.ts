import type { Shell } from '#shell/kernel/shell.ts';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { systemText } from '#shell/notices/systemText.ts';

export const askToDeleteMessage = (shell: Pick<Shell, 'dialogs'>): Promise<boolean> =>
  askToConfirm(shell, {
    title: systemText('context.deleteMessage'),
    body: systemText('message.deleteConfirm'),
    verb: systemText('action.delete'),
    tone: 'danger',
  });
