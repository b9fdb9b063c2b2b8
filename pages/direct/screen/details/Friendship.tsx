import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { listFriendshipSteps } from '#people/relations/listRelationActions.ts';
import { useRelation } from '#people/relations/relation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';

/** Whether the two are friends, or the way there. */
export function Friendship({ person }: { person: WorkspaceMember }) {
  const { t } = useTranslation('profile');
  const { t: tNotice } = useTranslation('notifications');
  const shell = useShell();
  const { friendship } = useRelation(person.userId);
  const steps = listFriendshipSteps(shell, person).filter(({ button }) => button);
  return (
    <div className="direct-friendship">
      {friendship === 'friends' && <Tag tone="accent">{t('friend.friends')}</Tag>}
      {friendship === 'incoming' && <p>{tNotice('desktop.friendRequestReceived.body')}</p>}
      {steps.map(({ label, button, icon, disabled, onSelect }) => (
        <Button key={label} size="s" icon={icon} disabled={disabled} onClick={onSelect}>
          {button}
        </Button>
      ))}
    </div>
  );
}
