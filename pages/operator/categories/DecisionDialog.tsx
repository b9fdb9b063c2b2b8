/*
 * Asks for the reason of a decision and records it through the service. The text belongs to the
 * pane and comes in as reason; what the dialog keeps itself is the attempt, which supplies the
 * request id. FormDialog calls record on submit and gets the answer back, while reportWork tells
 * the desk when a request is under way.
 */
import { useState } from 'react';
import { isUnclear, keepRequestId } from '#business/contract/keepRequestId.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import type { OperatorDeskProps } from '../center/operatorDesks.ts';
import { longestReason, toDecisionReason } from '../reports/decisionReason.ts';
import { type CategoryDecision, type CategoryReview, categoryReviewService } from './categoryReviewService.ts';

interface DecisionDialogProps extends Pick<OperatorDeskProps, 'reportWork'> {
  /** As the operator saw it when they decided. */
  seen: CategoryReview;
  decision: CategoryDecision;
  business: string;
  reason: string;
  onChange: (reason: string) => void;
  onRefused: () => void;
  onDone: () => void;
  onClose: () => void;
}

/** Where an operator says why, before it is recorded. The business reads it. */
export function DecisionDialog(props: DecisionDialogProps) {
  const { seen, decision, business, reason, onChange, onRefused, onDone, onClose, reportWork } = props;
  const { t } = useTranslation('categories');
  const { t: tReview } = useTranslation('productReview');
  // Passed as an initializer, so it runs on mounting and the same attempt serves every submit of
  // this dialog.
  const [attempt] = useState(keepRequestId);
  // Undefined as long as the reason cannot be used, which keeps the form incomplete.
  const written = toDecisionReason(reason);

  async function record(): Promise<ServiceResult> {
    reportWork({ dirty: true, pending: true });
    // The first argument spells out what is sent, for example "rejected No cups", so another
    // decision or another reason makes a different attempt.
    const answer = await attempt(`${decision} ${written}`, requestId =>
      categoryReviewService.decide(seen, decision, written ?? '', requestId),
    );
    // The request is over, but the text still counts as unsaved. After success the pane reports
    // otherwise.
    reportWork({ dirty: true, pending: false });
    // A clear refusal suggests that the review has changed, so it is loaded again. An unclear
    // answer leaves open whether the decision was recorded, and nothing is reloaded.
    if (!answer.ok && !isUnclear(answer)) onRefused();
    return answer;
  }
  return (
    <FormDialog
      size="s"
      title={tReview(decision === 'approved' ? 'verb.approved' : 'verb.requires_changes')}
      description={business}
      verb={tReview('write.record')}
      topic="categoryRefusal"
      isComplete={written !== undefined}
      onSubmit={record}
      onDone={onDone}
      onClose={onClose}
    >
      <Field label={tReview('write.explanation')} hint={t('review.help')} required>
        <TextArea rows={4} maxLength={longestReason} value={reason} onChange={onChange} />
      </Field>
    </FormDialog>
  );
}
