import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { friendService } from '#people/relations/friendService.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import './EmptyInbox.css';

const mostFriends = 8;

/** Nobody has written yet. Whoever is here now may like to hear from the person. */
export function EmptyInbox() {
  const { t } = useTranslation('messaging');
  const { navigation } = useShell();
  const friends = useShellValue(
    ({ use }) => use(friendService),
    state => state.friends,
  );
  const online = friends.filter(({ status }) => status === 'online').slice(0, mostFriends);
  if (!online.length) {
    return (
      <EmptyRoom
        small
        scene="letterbox"
        title={t('list.emptyTitle')}
        verb={t('redesign.newMessage')}
        onAct={() => void navigation.open({ view: 'friends', isToWrite: true })}
      />
    );
  }
  return (
    <section className="direct-online">
      <h3>{t('list.emptyTitle')}</h3>
      <p>{t('redesign.emptyOnline')}</p>
      <ul>
        {online.map(friend => (
          <li key={friend.userId}>
            <button
              type="button"
              onClick={() => void navigation.open({ view: 'directMessages', userId: friend.userId })}
            >
              <MemberAvatar member={friend} size={48} imageAlt="" />
              <span>{friend.displayName.split(' ')[0]}</span>
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
}
