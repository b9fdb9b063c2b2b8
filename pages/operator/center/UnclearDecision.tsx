import { use } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { findDesk } from './findDesk.ts';
import { DeskFrameContext } from './frame/deskFrame.ts';
import type { SentDecision } from './frame/sentDecisions.ts';
import type { DoubtWords } from './operatorDesks.ts';
import { useDecisionRetry } from './unclearDecisions.ts';

const usualWords: DoubtWords = { unclear: 'decide.unclear', again: 'decide.again' };

interface UnclearDecisionProps {
  decision: SentDecision;
  /** At the foot of its record, whose name stands above it. */
  isInPane?: boolean;
  onRecorded?: () => void;
}

/** Says that nobody knows what has become of a decision, and sends the same again. */
export function UnclearDecision({ decision, isInPane = false, onRecorded }: UnclearDecisionProps) {
  const { t, locale } = useTranslation('reportDesks');
  const explain = useCoreSocialError();
  const again = useDecisionRetry();
  const { turn } = use(DeskFrameContext);
  const desk = findDesk(useShell(), decision.desk);
  const { isSending } = decision;
  const words = desk?.doubtWords ?? usualWords;
  const doubt = words.doubt && ` ${t(words.doubt)}.`;

  async function retry() {
    const answer = await again(decision);
    if (!answer) return;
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
          <strong>
            {decision.verb}:{doubt}
          </strong>{' '}
          {t(words.unclear)}
        </Notice>
        <Button kind="primary" busy={isSending} onClick={() => void retry()}>
          {t(words.again)}
        </Button>
      </>
    );
  }
  return (
    <Notice
      tone="warning"
      icon="warning"
      action={{ label: t(words.again), busy: isSending, onSelect: () => void retry() }}
    >
      <strong>
        {desk && `${desk.label(locale)} · `}
        <bdi>{decision.title}</bdi> · {decision.verb}:{doubt}
      </strong>{' '}
      {t(words.unclearElsewhere ?? words.unclear)}
    </Notice>
  );
}
