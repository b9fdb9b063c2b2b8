import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { readRepeat } from '../../events/eventRepeat.ts';
import { repeatEvent } from '../wizard/repeatEvent.ts';
import { useJoined } from '../wizard/useJoined.ts';

const loadWizard = async () => (await import('../wizard/CreateEventWizard.tsx')).CreateEventWizard;

/** For what people do now and then: all is filled in, and only has to be published. */
export function PlanAgainButton({ event }: { event: CommunityEvent }) {
  const { t } = useTranslation('events');
  const { dialogs, navigation, userId } = useShell();
  const joined = useJoined();
  const mayPlan = event.communityId ? joined.some(({ id }) => id === event.communityId) : event.createdBy === userId;
  // What repeats is planned again by itself.
  if (!mayPlan || event.status === 'draft' || readRepeat(event.recurrenceRule)) return null;
  const planAgain = () =>
    dialogs.open(loadWizard, {
      filledIn: repeatEvent(event),
      onCreated: ({ id }: CommunityEvent) => void navigation.open({ view: 'events', eventId: id }),
    });
  return (
    <Button icon="calendarPlus" kind="quiet" data-tooltip={t('detail.planAgainHint')} onClick={planAgain}>
      {t('detail.planAgain')}
    </Button>
  );
}
