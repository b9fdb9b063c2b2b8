import type { WorkspaceMember } from '#communities/records/workspaceCommunity.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { friendService } from '#shell/people/friendService.ts';
import { userBlockingService } from '#shell/people/userBlockingService.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

/** Asks first: a block also ends the friendship and the follows of the two. Answers whether they are apart now. */
export async function blockPerson(shell: Shell, person: WorkspaceMember): Promise<boolean> {
  const { userId, displayName: name } = person;
  if (userId === shell.userId) {
    pushToast(systemText('system.cannotBlockSelf'), 'error');
    return false;
  }
  const t = createTranslator('messaging', localizationService.getLanguage());
  const question = {
    title: t('details.blockTitle', { name }),
    body: t('details.blockBody'),
    verb: t('details.blockUser'),
  };
  // The question would lie below the card.
  shell.overlays.closeProfile();
  if (!(await askToConfirm(shell, { ...question, tone: 'danger' }))) return false;
  if (!(await userBlockingService.setBlockedUser(person, true))) {
    pushToast(systemText('system.memberBlockFailed', { name }), 'error');
    return false;
  }
  void friendService.refresh();
  pushToast(systemText('system.memberBlocked', { name }));
  return true;
}

export async function unblockPerson(person: WorkspaceMember): Promise<boolean> {
  const { displayName: name } = person;
  const isDone = await userBlockingService.setBlockedUser(person, false);
  if (isDone) pushToast(systemText('system.memberUnblocked', { name }), 'success');
  else pushToast(systemText('system.memberUnblockFailed', { name }), 'error');
  return isDone;
}
