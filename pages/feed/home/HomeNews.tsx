import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { MarkAllRead } from '#notifications/panel/MarkAllRead.tsx';
import { News } from '#notifications/panel/News.tsx';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { CommunityLane } from './news/CommunityLane.tsx';
import '#shell/surfaces/screens.css';
import './HomeNews.css';

/** The first screen of whoever is in a community: a greeting, their places, and what has happened there. */
export function HomeNews() {
  const { t } = useTranslation('feed');
  const { use, userId } = useShell();
  const profile = useStoreValue(use(ownProfileStore));
  const now = new Date();
  const greeting = t(`home.greeting.${partOfDay(now.getHours())}`);
  const [firstName] = profile?.displayName.split(' ') ?? [];
  return (
    <Page label={t('prototype.home')}>
      <ScrollArea>
        <div className="shell-route">
          <header className="feed-greeting">
            <MemberAvatar member={profile} userId={userId} size={52} imageAlt="" priority="eager" />
            <div>
              <small>{dateTimeService.formatEventDay(now)}</small>
              <h1>{[greeting, firstName].filter(Boolean).join(', ')}</h1>
            </div>
          </header>
          <CommunityLane />
          <GroupHeading action={<MarkAllRead />}>{t('notif.title')}</GroupHeading>
          <News />
        </div>
      </ScrollArea>
    </Page>
  );
}

function partOfDay(hour: number) {
  if (hour < 5 || hour > 22) return 'night';
  if (hour < 12) return 'morning';
  return hour < 18 ? 'afternoon' : 'evening';
}
