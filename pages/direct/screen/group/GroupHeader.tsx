import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { DmCallHeaderControls } from '#voice/calls/DmCallHeaderControls.tsx';
import { groupCalls } from '#voice/calls/groupCalls.ts';
import { askToLeaveRoom } from '#voice/rooms/askToLeaveRoom.ts';
import { GroupAvatarStack } from '../../groups/GroupAvatarStack.tsx';
import { groupConversations } from '../../groups/groupConversations.ts';
import type { GroupThread } from '../../records/groupConversation.ts';
import { TalkHeader, type TalkHeaderProps } from '../conversation/TalkHeader.tsx';
import { groupMenu } from './groupMenu.ts';

export function GroupHeader({ group, ...rest }: TalkHeaderProps & { group: GroupThread }) {
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const { name, photoPath, members } = group;
  const isCalling = useShellValue(
    ({ use }) => use(groupConversations),
    ({ groups }) => Boolean(groups?.find(({ id }) => id === group.id)?.activeCall),
  );
  const online = members.filter(({ status }) => status === 'online').length;
  return (
    <TalkHeader
      {...rest}
      title={
        <button type="button" aria-expanded={rest.areDetailsOpen} data-opens-aside onClick={rest.onToggleDetails}>
          <GroupAvatarStack name={name} photoPath={photoPath} people={members} size={34} />
          <span className="direct-header-name">{name}</span>
        </button>
      }
      subtitle={[t('group.count', { count: members.length }), ...(online ? [t('group.online', { online })] : [])]}
      calls={
        <DmCallHeaderControls
          talkId={group.id}
          name={name}
          isCalling={isCalling}
          onCall={async mode => {
            if (await askToLeaveRoom(shell)) await shell.use(groupCalls).call(group.id, mode);
          }}
        />
      }
      detailsLabel={t('group.members')}
      menu={groupMenu(shell, group)}
    />
  );
}
