import { use, useState } from 'react';
import { isUnclear } from '#business/contract/keepRequestId.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { DeskFrameContext } from './frame/deskFrame.ts';
import { type SentDecision, useDecisionRecorder } from './unclearDecisions.ts';

interface UnclearDecisionProps {
  decision: SentDecision;
  onRecorded?: () => void;
}

/** Says that nobody knows what has become of a decision, and sends the same again. */
export function UnclearDecision({ decision, onRecorded }: UnclearDecisionProps) {
  const { t } = useTranslation('reportDesks');
  const explain = useCoreSocialError();
  const record = useDecisionRecorder();
  const { turn } = use(DeskFrameContext);
  const [isBusy, setBusy] = useState(false);

  async function retry() {
    setBusy(true);
    const answer = await record(decision);
    setBusy(false);
    if (isUnclear(answer)) return;
    if (answer.ok) {
      pushToast(t('decide.recorded'), 'success', decision.title);
      onRecorded?.();
    } else pushToast(explain(answer.error, false, decision.topic), 'error', decision.title);
    turn.update(last => last + 1);
  }
  return (
    <Notice
      tone="warning"
      icon="warning"
      action={{ label: t('decide.again'), busy: isBusy, onSelect: () => void retry() }}
    >
      <strong>
        <bdi>{decision.title}</bdi> · {decision.verb}
      </strong>{' '}
      {t('decide.unclear')}
    </Notice>
  );
}
