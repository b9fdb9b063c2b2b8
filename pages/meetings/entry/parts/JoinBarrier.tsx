import { followIntoCommunity } from '#communities/opening/followIntoCommunity.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { explainFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { Barrier } from '../../invitations/meetingJoinPreview.ts';
import {
  type MeetingInviteNavigationSnapshot,
  meetingInviteNavigationService,
} from '../meetingInviteNavigationService.ts';
import { EntryFrame } from './EntryFrame.tsx';
import { MeetingTicket } from './MeetingTicket.tsx';

/** What passes by itself, or may. Whatever else keeps people out is the same a moment later. */
const passing: readonly Barrier[] = ['FULL', 'LOCKED', 'NOT_STARTED', 'NOT_READY', 'UNTOLD'];

/** Says why a link leads nowhere for this person. */
export function JoinBarrier({
  reason,
}: {
  reason: Extract<MeetingInviteNavigationSnapshot, { step: 'barred' | 'failed' }>;
}) {
  const { t, locale } = useTranslation('meetings');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const way = shell.use(meetingInviteNavigationService);
  const isBarred = reason.step === 'barred';
  const plan = isBarred ? reason.preview.plan : undefined;
  const starts = plan && dateTimeService.formatCompactDateTime(plan.scheduledFor, { locale });
  const why = isBarred
    ? (reason.timeout ?? t(`barrier.${reason.preview.barrier}`))
    : explainFailure(reason.error, locale, true);
  const canTryAgain = !isBarred || passing.includes(reason.preview.barrier);
  let wayOn = canTryAgain ? { verb: tCommon('action.tryAgain'), take: way.retry } : undefined;
  if (isBarred && reason.preview.barrier === 'MEMBERSHIP_REQUIRED') {
    const { communityId } = reason;
    const take = () => void followIntoCommunity(shell, { type: 'community', communityId });
    wayOn = { verb: tCommon('preview.go'), take };
  }
  return (
    <EntryFrame>
      <MeetingTicket
        role="alert"
        roomId={reason.roomId}
        title={plan?.roomTitle || t(isBarred ? 'barrier.title' : 'status.failed.title')}
        detail={starts ? `${why} ${t('entry.starts', { time: starts })}` : why}
        actions={
          <>
            <Button kind={wayOn ? 'quiet' : 'default'} onClick={way.dismiss}>
              {t('status.close')}
            </Button>
            {wayOn && (
              <Button kind="primary" onClick={wayOn.take}>
                {wayOn.verb}
              </Button>
            )}
          </>
        }
      />
    </EntryFrame>
  );
}
