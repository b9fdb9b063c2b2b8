import { useState } from 'react';
import { keepRequestId } from '#business/contract/keepRequestId.ts';
import { useFresh } from '#business/contract/useFresh.ts';
import { Showcase } from '#business/presentation/Showcase.tsx';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { OperatorDeskProps } from '../center/operatorDesks.ts';
import { ApplicationPane } from '../programs/ApplicationPane.tsx';
import { useReviewDraft } from '../review/reviewDrafts.ts';
import {
  type PresentationDecision,
  presentationReviews,
  type ReviewedPresentation,
  type WaitingPresentation,
} from './presentationReviews.ts';
import './PresentationPane.css';

interface PresentationPaneProps extends Pick<OperatorDeskProps, 'reportWork'> {
  waiting: WaitingPresentation;
  onDecided: () => void;
  onClose: () => void;
}

const longestReason = 1_000;

/** What everybody would see on the page of a business, and the decision about it. */
export function PresentationPane({ waiting, reportWork, onDecided, onClose }: PresentationPaneProps) {
  const { t } = useTranslation('productReview');
  const { organizationLabel: business, revisionId } = waiting;
  const review = useFresh(revisionId, () => presentationReviews.open(waiting));
  const { draft, change, clear } = useReviewDraft(revisionId);
  const [attempt] = useState(keepRequestId);
  const [chosen, setChosen] = useState<{ decision: PresentationDecision; seen: ReviewedPresentation }>();
  const seen = review.state === 'there' ? review.data.data : undefined;
  const reason = draft.explanation.trim();

  async function record({ decision, seen }: NonNullable<typeof chosen>): Promise<ServiceResult> {
    reportWork({ dirty: false, pending: true });
    const answer = await attempt(JSON.stringify([decision, reason]), requestId =>
      presentationReviews.decide(seen, decision, reason, requestId),
    );
    reportWork({ dirty: false, pending: false });
    if (!answer.ok) review.reload();
    return answer;
  }
  return (
    <ApplicationPane
      title={business}
      onClose={onClose}
      foot={
        seen?.canReview && (
          <footer className="operator-application-acts">
            <Button kind="quiet" onClick={() => setChosen({ decision: 'rejected', seen })}>
              {t('verb.rejected')}
            </Button>
            <Button kind="primary" onClick={() => setChosen({ decision: 'approved', seen })}>
              {t('verb.approved')}
            </Button>
          </footer>
        )
      }
    >
      <WhenLoaded loaded={review} topic="profileReviewRefusal">
        {({ data: { content, referencedProducts, canReview } }) =>
          canReview ? (
            <Showcase {...content} products={referencedProducts} />
          ) : (
            <p>{t('profileReviewRefusal.CONTEXT_STALE')}</p>
          )
        }
      </WhenLoaded>
      {chosen && (
        <FormDialog
          size="s"
          title={t(`verb.${chosen.decision}`)}
          description={business}
          verb={t('write.record')}
          kind={chosen.decision === 'rejected' ? 'danger' : 'primary'}
          topic="profileReviewRefusal"
          isComplete={reason !== ''}
          onSubmit={() => record(chosen)}
          onDone={() => {
            clear();
            pushToast(t(`state.${chosen.decision}`), 'success', business);
            onDecided();
          }}
          onClose={() => setChosen(undefined)}
        >
          <Field label={t('write.explanation')} required>
            <TextArea
              rows={4}
              maxLength={longestReason}
              value={draft.explanation}
              onChange={explanation => change({ explanation })}
            />
          </Field>
        </FormDialog>
      )}
    </ApplicationPane>
  );
}
