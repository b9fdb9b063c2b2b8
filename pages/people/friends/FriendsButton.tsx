import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SidebarButton } from '#shell/frame/SidebarButton.tsx';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Count } from '#ui/controls/Count.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { friendRequests } from '../relations/friendRequests.ts';
import './FriendsButton.css';

/** The way to one's friends, with the number of those who would like to be one. */
export function FriendsButton({ compact }: { compact: boolean }) {
  const { t } = useTranslation('profile');
  const { t: tWindow } = useTranslation('navigation');
  const { navigation, use } = useShell();
  const isOpen = useShellValue(
    shell => shell.navigation,
    ({ view }) => view === 'friends',
  );
  const waiting = useStoreValue(
    use(friendRequests),
    requests => requests.filter(({ direction }) => direction === 'incoming').length,
  );
  return (
    <div className="people-friends-button">
      <SidebarButton
        data-nav-key="friends"
        current={isOpen}
        aria-description={
          waiting ? tWindow('badge.value', { destination: t('friends.requests'), value: waiting }) : undefined
        }
        tooltip={compact ? t('friends.title') : undefined}
        aria-label={t('friends.title')}
        start={<Icon name="smile" filled={isOpen} />}
        end={<Count value={waiting} />}
        onClick={() => void navigation.open('friends')}
      >
        {t('friends.title')}
      </SidebarButton>
    </div>
  );
}
