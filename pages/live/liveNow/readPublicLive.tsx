import type { FoundThing } from '#communities/discovery/discoverySources.ts';
import { isOffered } from '#core/flags/isOffered.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { communityLiveDiscoveryService } from '../shares/communityLiveDiscoveryService.ts';
import { liveBroadcasterName, liveTitle } from '../texts/broadcastLabels.ts';
import { liveNowText } from '../texts/liveNowText.ts';

const most = 30;

/** Streams of public communities, for a search. */
export async function readPublicLive({ navigation, use }: Shell): Promise<ServiceResult<readonly FoundThing[]>> {
  if (!isOffered('LIVE_COMMUNITY_DISCOVERY_ENABLED')) return { ok: true, data: [] };
  const locale = localizationService.getLanguage();
  const [live] = await Promise.all([
    communityLiveDiscoveryService.listPublicCommunityLive(most),
    liveNowText.load(locale),
  ]);
  if (!live.ok) return live;
  const t = liveNowText.createTranslator(locale);
  const blocked = use(blockedUserIds).getSnapshot();
  return {
    ok: true,
    data: live.data
      .filter(({ status, broadcasterUserId }) => status === 'live' && !blocked.includes(broadcasterUserId))
      .map(share => {
        const name = liveBroadcasterName(share);
        return {
          id: share.id,
          title: liveTitle(share, t),
          detail: name,
          start: <MemberAvatar userId={share.broadcasterUserId} displayName={name} size={34} imageAlt="" />,
          open: () => void navigation.open({ view: 'live', liveSessionId: share.id }),
        };
      }),
  };
}
