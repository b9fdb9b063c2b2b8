import { useOffered } from '#core/flags/useOffered.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { communityHealthService } from './communityHealthService.ts';

const looks = {
  HEALTHY: { tone: 'success', icon: 'checkCircle' },
  WATCH: { tone: 'warning', icon: 'eye' },
  AT_RISK: { tone: 'warning', icon: 'warning' },
  RESTRICTED: { tone: 'danger', icon: 'lock' },
  INSUFFICIENT_DATA: { tone: 'info', icon: 'info' },
} as const;

/** How the community is doing, in one line. Whoever may not know sees nothing. */
export function CommunityHealthNote({ communityId }: { communityId: string }) {
  const { t } = useTranslation('community');
  const isOffered = useOffered('community_health');
  const health = useLoaded(isOffered ? communityId : undefined, () => communityHealthService.read(communityId));
  if (health.state !== 'there') return null;
  return <Notice {...looks[health.data]}>{t(`health.${health.data}`)}</Notice>;
}
