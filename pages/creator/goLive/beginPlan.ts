import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { BroadcasterScheduleItem } from '../channel/scheduleItem.ts';
import { ownLiveSessionService } from './ownLiveSessionService.ts';
import { goLiveDraft, takePlan } from './parts/goLiveDraft.ts';

/** Opens the preparation of a stream with all that was planned for it. */
export const beginPlan = ({ navigation, use }: Pick<Shell, 'navigation' | 'use'>, plan: BroadcasterScheduleItem) =>
  navigation.prepare(async way => {
    const [rights, targets] = await Promise.all([
      ownLiveSessionService.getBroadcastDestinations(),
      ownLiveSessionService.listBroadcastTargets(),
    ]);
    if (!way.isCurrent()) return;
    if (!rights.ok) return pushFailure(rights.error);
    if (!targets.ok) return pushFailure(targets.error);
    use(goLiveDraft).turnToPlan(plan, last => takePlan(last, plan, targets.data, rights.data.categoryAllowed));
    way.open({ view: 'live', goLive: true });
  });
