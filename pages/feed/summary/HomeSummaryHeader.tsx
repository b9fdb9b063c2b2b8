import { useRef } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { clock } from '#core/realtime/clock.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { isHomeSummaryVisible } from '#core/settings/settingsDocument.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { dmWaiting } from '#direct/unread/dmUnread.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { friendRequests } from '#people/relations/friendRequests.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Count } from '#ui/controls/Count.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { HomeFeed } from '../home/homeParts.ts';
import { useMissed } from '../missed/useMissed.tsx';
import { writePost } from '../posting/writePost.ts';
import { TodayForYou } from './parts/TodayForYou.tsx';
import './HomeSummaryHeader.css';

/** Whether anybody has needed the person, before they have read a word of the feed. */
export function HomeSummaryHeader({ feed }: { feed: HomeFeed }) {
  const { t, locale } = useTranslation('feed');
  const shell = useShell();
  const { use, userId, features, navigation } = shell;
  const profile = useStoreValue(use(ownProfileStore));
  const isVisible = useStoreValue(settingsService, ({ appearanceSettings }) =>
    isHomeSummaryVisible(appearanceSettings.homeSummaryVisible),
  );
  const listStatus = useStoreValue(use(communityStore).listStatus);
  const isMember = useStoreValue(use(communityStore), all => all.some(one => one.currentUserMembershipUserId));
  // Nothing can have happened yet: four times "0" would be a cold welcome.
  const isNew = listStatus === 'ready' && !isMember;
  // The window may stand open for days.
  const now = new Date(useStoreValue(clock, () => new Date().setMinutes(0, 0, 0)));
  const { messages, calls } = useStoreValue(use(dmWaiting));
  const { unread: posts } = feed.counts;
  const missed = useMissed();
  const requests = useStoreValue(
    use(friendRequests),
    all => all.filter(({ direction }) => direction === 'incoming').length,
  );
  // Those between two are counted in their conversation; of the others only notices tell.
  const missedElsewhere = useStoreValue(
    use(notificationCenter),
    ({ items }) =>
      items.filter(({ localCopy, readAt }) => localCopy?.kind === 'missedCall' && !localCopy.conversationId && !readAt)
        .length,
  );
  const missedCalls = calls + missedElsewhere;

  // The button that was pressed goes: the one in its place takes the focus.
  const isToggled = useRef(false);
  const toggle = () => {
    isToggled.current = true;
    void settingsService.updateAppearanceSettings({ homeSummaryVisible: !isVisible });
  };
  const takeFocus = (button: HTMLButtonElement | null) => {
    if (button && isToggled.current) button.focus({ preventScroll: true });
    if (button) isToggled.current = false;
  };

  const [firstName] = profile?.displayName.trim().split(/\s+/) ?? [];
  const greeting = t(`home.greeting.${partOfDay(now.getHours())}`);
  const title = firstName ? `${greeting}, ${firstName}` : greeting;
  const news = [
    posts > 0 && t('home.greeting.posts', { count: posts }),
    messages > 0 && t('home.greeting.messages', { count: messages }),
    missedCalls > 0 && t('home.greeting.missedCalls', { count: missedCalls }),
    missed?.text,
    requests > 0 && t('home.today.requests', { count: requests }),
  ].filter(text => typeof text === 'string');
  const list = new Intl.ListFormat(getUiLanguageTag(locale)).format(news);
  const caughtUp = feed.isRead && listStatus === 'ready' ? t('notif.emptyAll') : '';
  const sentence = news.length ? t('home.greeting.summary', { news: list }) : caughtUp;
  const summary = missed ? missed.draw(sentence) : sentence;

  if (!isVisible) {
    return (
      <header className="feed-summary-line feed-home-hero-collapsed">
        <div>
          <h1>{title}</h1> {summary}
        </div>
        <Button size="s" icon="plus" onClick={() => writePost(shell)}>
          {t('composer.action')}
        </Button>
        <IconButton
          className="feed-home-hero-collapsed__show"
          icon="chevronDown"
          ref={takeFocus}
          label={t('home.summary.show')}
          onClick={toggle}
        />
      </header>
    );
  }
  return (
    <header className="feed-summary feed-home-hero">
      <div className="feed-summary-person">
        <MemberAvatar member={profile} userId={userId} size={52} imageAlt="" priority="eager" />
        <div>
          <small>{dateTimeService.formatEventDay(now)}</small>
          <h1>{title}</h1>
        </div>
        {features.screenOf('directMessages') && (
          <Button icon="chat" onClick={() => void navigation.open('directMessages')}>
            {t('home.stats.messages')}
            <Count value={messages + calls} />
          </Button>
        )}
        <Button kind="primary" icon="plus" onClick={() => writePost(shell)}>
          {t('composer.action')}
        </Button>
        <IconButton
          className="feed-home-hero__hide"
          icon="chevronUp"
          ref={takeFocus}
          label={t('home.summary.hide')}
          onClick={toggle}
        />
      </div>
      {!isNew && <TodayForYou feed={feed} summary={summary} />}
    </header>
  );
}

function partOfDay(hour: number) {
  if (hour < 5 || hour > 22) return 'night';
  if (hour < 12) return 'morning';
  return hour < 18 ? 'afternoon' : 'evening';
}
