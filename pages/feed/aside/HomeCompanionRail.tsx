import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FriendsAround } from './companion/FriendsAround.tsx';
import { HomeNextEventCard } from './companion/HomeNextEventCard.tsx';
import { HomeVoiceMiniCard } from './companion/HomeVoiceMiniCard.tsx';
import { TalkingRooms } from './companion/TalkingRooms.tsx';

/** The person's own people: where they talk, who is here, and when they meet next. */
export function HomeCompanionRail() {
  const { t } = useTranslation('feed');
  return (
    <section className="feed-rail" aria-label={t('companion.aria')}>
      <HomeVoiceMiniCard />
      <FriendsAround />
      <TalkingRooms />
      <HomeNextEventCard />
    </section>
  );
}
