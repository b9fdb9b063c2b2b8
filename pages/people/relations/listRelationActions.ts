import type { MemberAction } from '#communities/menus/menuServices.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { systemText } from '#shell/notices/systemText.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { friendService } from '../friends/friendService.ts';
import { blockPerson, unblockPerson } from './blocking.ts';
import { followedUsers } from './followedUsers.ts';
import { relationTo } from './relation.ts';

/** What the signed-in person and somebody else can be to each other. The nearest step comes first. */
export function listRelationActions(shell: Shell, person: WorkspaceMember): MemberAction[] {
  const { userId, isBot } = person;
  if (userId === shell.userId) return [];
  const { isBlocked, isFollowed } = relationTo(shell, userId);
  if (isBlocked) return [withButton('ban', systemText('action.unblock'), () => void unblockPerson(shell, person))];
  const t = createTranslator('messaging', localizationService.getLanguage());
  const follow = withButton(
    isFollowed ? 'eyeOff' : 'eye',
    systemText(isFollowed ? 'profile.unfollow' : 'profile.follow'),
    () => void setFollowed(shell, userId, !isFollowed),
  );
  return [
    ...(isBot ? [] : [...listFriendshipSteps(shell, person), follow]),
    { icon: 'ban', label: t('details.blockUser'), tone: 'danger', onSelect: () => void blockPerson(shell, person) },
  ];
}

const withButton = (icon: IconName, label: string, onSelect: () => void): MemberAction => ({
  ...{ icon, label, onSelect },
  button: label,
});

function listFriendshipSteps(shell: Shell, person: WorkspaceMember): MemberAction[] {
  const { userId } = person;
  const { friendship, requestId } = relationTo(shell, userId);
  const t = createTranslator('profile', localizationService.getLanguage());
  const tNotice = createTranslator('notifications', localizationService.getLanguage());
  const { sendFriendRequest, cancelFriendRequest, acceptFriendRequest, declineFriendRequest } =
    shell.use(friendService);
  const step = (
    icon: IconName,
    label: string,
    change: () => Promise<ServiceResult>,
    done: Parameters<typeof systemText>[0],
  ) => withButton(icon, label, () => void tell(shell, change(), done));
  switch (friendship) {
    case 'none':
      return [
        step('userPlus', systemText('profile.addFriend'), () => sendFriendRequest(userId), 'system.friendRequestSent'),
      ];
    case 'outgoing':
      return [step('close', t('friend.cancel'), () => cancelFriendRequest(requestId), 'system.friendRequestCancelled')];
    case 'incoming':
      return [
        {
          ...step('check', t('friend.accept'), () => acceptFriendRequest(requestId), 'system.friendRequestAccepted'),
          button: tNotice('desktop.accept'),
        },
        {
          ...step('close', t('friend.decline'), () => declineFriendRequest(requestId), 'system.friendRequestDeclined'),
          button: tNotice('desktop.decline'),
        },
      ];
    case 'friends':
      return [
        {
          icon: 'close',
          label: systemText('profile.unfriend'),
          tone: 'danger',
          onSelect: () => void endFriendship(shell, person),
        },
      ];
  }
}

async function endFriendship(shell: Shell, { userId, displayName: name }: WorkspaceMember): Promise<void> {
  const t = createTranslator('profile', localizationService.getLanguage());
  const question = { title: t('friend.removeTitle', { name }), body: t('friend.removeBody') };
  if (!(await askToConfirm(shell, { ...question, verb: systemText('profile.unfriend'), tone: 'danger' }))) return;
  await tell(shell, shell.use(friendService).removeFriend(userId), 'system.friendRemoved');
}

async function setFollowed(shell: Shell, userId: string, isFollowed: boolean): Promise<void> {
  const answer = await shell.use(followedUsers).setFollowed(userId, isFollowed);
  if (!answer.ok && !shell.hasEnded) pushFailure(answer.error);
}

async function tell(
  shell: Shell,
  change: Promise<ServiceResult>,
  done: Parameters<typeof systemText>[0],
): Promise<void> {
  const answer = await change;
  if (shell.hasEnded) return;
  if (answer.ok) pushToast(systemText(done), 'success');
  else pushFailure(answer.error);
}
