import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { BroadcasterLiveCard } from '#live/shares/LiveHere.tsx';
import type { ProfilePartProps } from '#people/profile/profilePlaces.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { broadcasterChannelService } from './broadcasterChannelService.ts';
import { broadcasterText } from './broadcasterText.ts';

/** What somebody shows right now, or the way to what they have planned. */
export function LivePart({ userId, onTab }: Pick<ProfilePartProps, 'userId' | 'onTab'>) {
  const { t } = broadcasterText.useTexts();
  const { t: tProfile } = useTranslation('profile');
  const live = useLoaded(userId, async () => {
    const answer = await broadcasterChannelService.getVisibleLiveForBroadcaster(userId);
    return answer.ok ? { ok: true, data: answer.data !== null } : answer;
  });
  const { reload } = live;
  useEffect(() => broadcasterChannelService.subscribeBroadcasterLiveSession(userId, reload), [userId, reload]);
  const offline = (
    <EmptyRoom
      scene="microphone"
      title={t('offline.title')}
      text={t('offline.body')}
      verb={tProfile('tab.schedule')}
      onAct={() => onTab('schedule')}
    />
  );
  return (
    <WhenLoaded loaded={live}>
      {/* A stream that falls silent, as after a crash, sends no news of its end. */}
      {isLive => (isLive ? <BroadcasterLiveCard userId={userId} otherwise={offline} /> : offline)}
    </WhenLoaded>
  );
}
