import { listPersonMenu } from '#communities/menus/memberMenu.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findMember } from '#people/members/useMember.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { toStranger } from '#people/records/toStranger.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { eventPoint } from '#shell/notices/eventPoint.ts';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { MenuItem, MenuItems } from '#ui/layers/MenuPopup.tsx';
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
  /** Only a friend of theirs could bring them back. */
  async function remove() {
    const question = { title: t('group.removeMember', { name }), body: group.name, verb: t('action.remove') };
    if (await askToConfirm(shell, { ...question, tone: 'danger' })) change('remove');
  }
  const isOther = id !== shell.userId;
  const label = `${t('group.memberMenu')} · ${name}`;

  function listMenu(): MenuItems {
    // Under the group's name, so that nobody takes it for the end of a friendship.
    const ofGroup = { group: group.name };
    const promote: MenuItem = {
      icon: 'user',
      label: t('group.promote'),
      onSelect: () => change('promote'),
      ...ofGroup,
    };
    const removal = { icon: 'close', label: t('action.remove'), tone: 'danger', ...ofGroup } as const;
    const office: MenuItem[] = [...(admin ? [] : [promote]), { ...removal, onSelect: () => remove() }];
    const person = findMember(shell.use, id) ?? toStranger(id, { displayName: name, username: name });
    return [...listPersonMenu(shell, person), ...(group.admin ? (['line', ...office] as const) : [])];
  }
  return (
    <div className="direct-member ui-voiced">
      <ListRow
        start={
          <MemberAvatar userId={id} displayName={name} avatarUrl={avatarUrl} size={32} imageAlt="">
            {status === 'online' && <Presence status="online" label={t('group.memberOnline')} />}
          </MemberAvatar>
        }
        title={name}
        mark={admin && <small>{t('group.admin')}</small>}
        onClick={() => void openProfile(shell, id)}
        onContextMenu={event => {
          event.preventDefault();
          if (isOther) shell.overlays.openContextMenu(eventPoint(event), label, listMenu());
        }}
      />
      {isOther && (
        <Quiet>
          <MenuButton icon="more" label={label} items={listMenu} />
        </Quiet>
      )}
    </div>
  );
}
