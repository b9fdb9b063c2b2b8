import { useState } from 'react';
import { keysOf } from '#core/values/keysOf.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { liveScreenShareService } from '../../shares/liveScreenShareService.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { LIVE_REPORT_REASONS } from '../liveWatchModel.ts';

type Reason = keyof typeof LIVE_REPORT_REASONS;

const reasons = keysOf(LIVE_REPORT_REASONS);

/** One press tells what is wrong with a stream. */
export function LiveWatchReportDialog({ sessionId, onClose }: DialogProps & { sessionId: string }) {
  const { t } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const [isBusy, setBusy] = useState(false);

  async function report(reason: Reason) {
    setBusy(true);
    const answer = await liveScreenShareService.reportLiveShare(sessionId, LIVE_REPORT_REASONS[reason]);
    onClose();
    if (answer.ok) pushToast(t('card.reportSent'), 'success');
    else if (answer.error.code === 'LIVE_SHARE_CONFLICT') pushToast(t('card.reportDuplicate'));
    else pushFailure(answer.error);
  }
  return (
    <Dialog open onClose={onClose} size="s" title={tLive('report.title')}>
      {reasons.map(reason => (
        <ListRow key={reason} title={t(`report.${reason}`)} disabled={isBusy} onClick={() => void report(reason)} />
      ))}
    </Dialog>
  );
}
