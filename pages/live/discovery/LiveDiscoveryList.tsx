import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useMember } from '#people/members/useMember.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { liveNowText } from '../texts/liveNowText.ts';
import { type LiveDiscoveryItem, liveDiscoveryService } from './liveDiscoveryService.ts';

/** What the backend recommends to the person, and why. Its operators switch it on. */
export const LiveDiscoveryList = () =>
  useStoreValue(featureFlagService, () => featureFlagService.isEnabled('live_discovery_v2')) ? <List /> : null;

function List() {
  const { t } = liveNowText.useTexts();
  const streams = useLoaded('recommended', liveDiscoveryService.list);
  if (streams.state === 'waiting') return null;
  return (
    <section className="live-now-discovery" aria-label={t('discovery.title')}>
      <h2>{t('discovery.title')}</h2>
      <WhenLoaded loaded={streams} failure={t('discovery.unavailable')} empty={<p>{t('discovery.none')}</p>}>
        {found => (
          <ul className="people-rows">
            {found.map(stream => (
              <Recommendation key={stream.sessionId} stream={stream} />
            ))}
          </ul>
        )}
      </WhenLoaded>
    </section>
  );
}

function Recommendation({ stream }: { stream: LiveDiscoveryItem }) {
  const { t } = liveNowText.useTexts();
  const { t: tFeed } = useTranslation('feed');
  const { navigation } = useShell();
  const { sessionId: liveSessionId, hostUserId: userId, category, reason } = stream;
  const host = useMember(userId);
  return (
    <li className="people-row">
      <button type="button" onClick={() => void navigation.open({ view: 'live', liveSessionId })}>
        <MemberAvatar member={host} userId={userId} size={34} imageAlt="" />
        <span>
          <strong>{t(`category.${category}`)}</strong>
          <small>{[host?.displayName, tFeed(`reason.${reason}`)].filter(Boolean).join(' · ')}</small>
        </span>
      </button>
    </li>
  );
}
