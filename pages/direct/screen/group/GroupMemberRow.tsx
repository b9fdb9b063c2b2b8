import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { changeGroup } from '../../groups/changeGroup.ts';
import type { GroupMember, GroupThread } from '../../records/groupConversation.ts';
import './GroupMemberRow.css';

interface GroupMemberRowProps {
  group: GroupThread;
  member: GroupMember;
}

export function GroupMemberRow({ group, member }: GroupMemberRowProps) {
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const { id, name, avatarUrl, admin, status } = member;
  const change = (operation: 'promote' | 'remove') => void changeGroup(shell, group.id, operation, { memberId: id });
  const items: MenuItem[] = [
    {
      icon: 'inbox',
      label: t('redesign.newMessage'),
      onSelect: () => void shell.navigation.open({ view: 'directMessages', userId: id }),
    },
    ...(group.admin && !admin
      ? [{ icon: 'user', label: t('group.promote'), onSelect: () => change('promote') } as const]
      : []),
    ...(group.admin
      ? [{ icon: 'close', label: t('action.remove'), tone: 'danger', onSelect: () => change('remove') } as const]
      : []),
  ];
  return (
    <div className="direct-member ui-voiced">
      <ListRow
        start={
          <MemberAvatar userId={id} displayName={name} avatarUrl={avatarUrl} size={32} imageAlt="">
            {status === 'online' && <Presence status="online" />}
          </MemberAvatar>
        }
        title={name}
        mark={admin && <small>{t('group.admin')}</small>}
        onClick={() => void openProfile(shell, id)}
      />
      {id !== shell.userId && (
        <Quiet>
          <MenuButton icon="more" label={`${t('group.memberMenu')} · ${name}`} items={items} />
        </Quiet>
      )}
    </div>
  );
}
