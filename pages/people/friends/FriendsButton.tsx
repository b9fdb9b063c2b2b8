import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SidebarEntry } from '#shell/frame/SidebarEntry.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { friendRequests } from '../relations/friendRequests.ts';

/** The way to one's friends, with the number of those who would like to be one. */
export function FriendsButton({ compact }: { compact: boolean }) {
  const { t } = useTranslation('profile');
  const { navigation, use } = useShell();
  const waiting = useStoreValue(
    use(friendRequests),
    requests => requests.filter(({ direction }) => direction === 'incoming').length,
  );
  return (
    <SidebarEntry
      name="friends"
      label={t('friends.title')}
      icon="smile"
      view="friends"
      waiting={{ count: waiting, what: t('friends.requests') }}
      compact={compact}
      onOpen={() => void navigation.open('friends')}
    />
  );
}
