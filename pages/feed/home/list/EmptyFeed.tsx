import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { useMissed } from '../../missed/useMissed.tsx';
import type { HomeFeed } from '../homeParts.ts';

/** Why there is nothing to read, and the way to where there is. */
export function EmptyFeed({ feed: { tab, filter, choose } }: { feed: HomeFeed }) {
  const { t } = useTranslation('feed');
  const { navigation, features } = useShell();
  const missed = useMissed();
  if (filter) {
    return (
      <EmptyRoom
        scene="telescope"
        title={t(filter === 'unread' ? 'empty.unread' : 'empty.filteredTitle')}
        text={t('empty.filteredBody')}
        verb={t('filter.clear')}
        onAct={() => choose(tab, null)}
      />
    );
  }
  if (tab === 'following') {
    return (
      <EmptyRoom
        scene="bench"
        title={t('empty.followingTitle')}
        text={t('empty.followingBody')}
        verb={t('empty.findFriends')}
        onAct={features.screenOf('friends') && (() => void navigation.open('friends'))}
      />
    );
  }
  if (missed) return <EmptyRoom scene="letterbox" title={missed.draw()} />;
  return (
    <EmptyRoom
      scene="letterbox"
      title={t('empty.title')}
      text={t('empty.body')}
      verb={t('prototype.discover')}
      onAct={features.screenOf('discovery') && (() => void navigation.open('discovery'))}
    />
  );
}
