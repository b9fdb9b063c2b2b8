import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import type { CommunityHealth } from './communityHealthService.ts';

const looks = {
  HEALTHY: { tone: 'success', icon: 'checkCircle' },
  WATCH: { tone: 'warning', icon: 'eye' },
  AT_RISK: { tone: 'warning', icon: 'warning' },
  RESTRICTED: { tone: 'danger', icon: 'lock' },
  INSUFFICIENT_DATA: { tone: 'info', icon: 'info' },
} as const;

/** How the community is doing, in one line. */
export function CommunityHealthNote({ health }: { health: CommunityHealth }) {
  const { t } = useTranslation('community');
  return <Notice {...looks[health]}>{t(`health.${health}`)}</Notice>;
}
