import { use, useState } from 'react';
import { isUnclear } from '#business/contract/keepRequestId.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { DeskFrameContext } from './frame/deskFrame.ts';
import { type SentDecision, useDecisionRecorder } from './unclearDecisions.ts';

interface UnclearDecisionProps {
  decision: SentDecision;
  /** At the foot of its record, whose name stands above it. */
  isInPane?: boolean;
  onRecorded?: () => void;
}

/** Says that nobody knows what has become of a decision, and sends the same again. */
export function UnclearDecision({ decision, isInPane = false, onRecorded }: UnclearDecisionProps) {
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
  if (isInPane) {
    return (
      <>
        <Notice tone="warning" icon="warning">
          <strong>{decision.verb}:</strong> {t('decide.unclear')}
        </Notice>
        <Button kind="primary" busy={isBusy} onClick={() => void retry()}>
          {t('decide.again')}
        </Button>
      </>
    );
  }
  return (
    <Notice
      tone="warning"
      icon="warning"
      action={{ label: t('decide.again'), busy: isBusy, onSelect: () => void retry() }}
    >
      <strong>
        <bdi>{decision.title}</bdi> · {decision.verb}:
      </strong>{' '}
      {t('decide.unclear')}
    </Notice>
  );
}
