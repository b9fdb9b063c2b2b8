import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { BroadcasterLiveCard } from '#live/shares/LiveHere.tsx';
import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { broadcasterText } from './broadcasterText.ts';
import './HomeLive.css';

/** Begins somebody's channel: what they show right now, or that it is nothing. */
export const HomeLive = ({ userId, onKnown }: ProfilePieceProps) => (
  <BroadcasterLiveCard userId={userId} onKnown={onKnown} otherwise={<ChannelOffline />} />
);

function ChannelOffline() {
  const { t } = broadcasterText.useTexts();
  const { t: tProfile } = useTranslation('profile');
  return (
    <section className="creator-offline" aria-label={t('offline.channel')}>
      <Icon name="live" size={18} />
      <strong>{tProfile('friends.offline')}</strong>
      <p>{t('offline.body')}</p>
    </section>
  );
}
