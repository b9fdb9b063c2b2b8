import { Badge } from '#ui/people/Badge.tsx';
import type { Plan } from './plan.ts';

const names: Record<Plan, string> = { PLUS: 'Plus', PRO: 'Pro', RODOZOD: 'Rodozod' };

/** Somebody's membership plan. */
export const PlanBadge = ({ plan, label }: { plan: Plan | undefined; label?: string }) =>
  plan && <Badge className={`ps-badge ps-badge--${plan.toLowerCase()}`} label={label ?? names[plan]} />;
