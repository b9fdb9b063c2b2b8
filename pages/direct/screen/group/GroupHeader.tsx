import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { GroupThread } from '../../records/groupConversation.ts';
import { TalkHeader, type TalkHeaderProps } from '../conversation/TalkHeader.tsx';
import { GroupFace } from './GroupFace.tsx';
import { groupMenu } from './groupMenu.ts';

export function GroupHeader({ group, ...rest }: TalkHeaderProps & { group: GroupThread }) {
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const { name, photoPath, members } = group;
  const online = members.filter(({ status }) => status === 'online').length;
  return (
    <TalkHeader
      {...rest}
      title={
        <button type="button" aria-expanded={rest.areDetailsOpen} data-opens-aside onClick={rest.onToggleDetails}>
          <GroupFace
            name={name}
            photoPath={photoPath}
            people={members.filter(({ id }) => id !== shell.userId)}
            size={34}
          />
          {name}
        </button>
      }
      subtitle={[t('group.count', { count: members.length }), ...(online ? [t('group.online', { online })] : [])].join(
        ' · ',
      )}
      menu={groupMenu(shell, group)}
    />
  );
}
