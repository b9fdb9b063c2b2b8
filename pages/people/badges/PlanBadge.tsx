import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Badge } from '#ui/people/Badge.tsx';
import type { Plan } from './plan.ts';

/** Somebody's membership plan. */
export function PlanBadge({ plan }: { plan: Plan | undefined }) {
  const { t } = useTranslation('profile');
  const names: Record<Plan, string> = { PLUS: 'Plus', PRO: 'Pro', RODOZOD: t('badges.honorary') };
  return plan && <Badge className={`ps-badge ps-badge--${plan.toLowerCase()}`} label={names[plan]} />;
}
