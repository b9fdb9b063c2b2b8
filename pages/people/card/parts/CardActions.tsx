import { useOpenCommunityId } from '#communities/frame/useOpenCommunityId.ts';
import { listMemberActions, listPersonalActions } from '#communities/menus/memberMenu.ts';
import type { MemberAction } from '#communities/menus/menuServices.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { useRelation } from '../../relations/relation.ts';

/** The two nearest things one can do with somebody; the others are in a menu. */
export function CardActions({ member }: { member: WorkspaceMember }) {
  const { t } = useTranslation('common');
  const { t: tFeed } = useTranslation('feed');
  const { t: tNotice } = useTranslation('notifications');
  const shell = useShell();
  const { userId } = member;
  const { friendship, isBlocked } = useRelation(userId);
  const canWrite = shell.features.screenOf('directMessages') !== undefined && !isBlocked;
  const message: MemberAction = {
    label: t('profile.message'),
    button: t('profile.message'),
    onSelect: () => void shell.navigation.open({ view: 'directMessages', userId }),
  };
  const listActions = useOpenCommunityId() === undefined ? listPersonalActions : listMemberActions;
  const actions = listActions(shell, member);
  const near = [...(canWrite ? [message] : []), ...actions].filter(({ button }) => button).slice(0, 2);
  // Writing and becoming friends are what a card is opened for; nothing else calls for attention.
  const hasMain = canWrite || (!isBlocked && friendship !== 'friends' && friendship !== 'outgoing');
  const others = actions.filter(action => !near.includes(action));
  return (
    <div className="people-actions">
      {friendship === 'incoming' && <p>{tNotice('desktop.friendRequestReceived.body')}</p>}
      <div>
        {near.map(({ label, button, disabled, onSelect }, at) => (
          <Button
            key={label}
            size="s"
            kind={hasMain && at === 0 ? 'primary' : 'default'}
            disabled={disabled}
            onClick={onSelect}
          >
            {button}
          </Button>
        ))}
      </div>
      {others.length > 0 && <MenuButton icon="more" size="s" label={tFeed('card.more')} items={others} />}
    </div>
  );
}
