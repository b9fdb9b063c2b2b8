/*
 * Shows one submitted revision with its categories and products, and lets the operator approve it
 * or ask for changes. The review is loaded when the pane mounts. A button in the footer stores the
 * decision together with the review on screen, which opens DecisionDialog; the dialog sends both
 * and reports back. The pane keeps the reason and tells the desk about unsaved work, and after
 * success it shows a toast and hands over to onDecided. A clear refusal of the decision loads the
 * review again.
 */
import { useEffect, useRef, useState } from 'react';
import { useFresh } from '#business/contract/useFresh.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import type { OperatorDeskProps } from '../center/operatorDesks.ts';
import {
  type CategoryDecision,
  type CategoryReview,
  categoryReviewService,
  type WaitingCategories,
} from './categoryReviewService.ts';
import { DecisionDialog } from './DecisionDialog.tsx';
import '../reports/CasePane.css';
import './CategoryReviewPane.css';

interface CategoryReviewPaneProps extends OperatorDeskProps {
  waiting: WaitingCategories;
  /**
   * Called after a recorded decision, whereas onClose leaves the revision undecided. The desk
   * reloads its queue for the former alone.
   */
  onDecided: () => void;
  onClose: () => void;
}

/** The categories that a business has handed in, with their products, and the decision. */
export function CategoryReviewPane(props: CategoryReviewPaneProps) {
  const { waiting, onDecided, onClose, reportWork, checkAccess } = props;
  const { t } = useTranslation('categories');
  const { t: tReview } = useTranslation('productReview');
  const texts = useUiTexts();
  const heading = useRef<HTMLHeadingElement>(null);
  // Takes the focus into the pane once after mounting; the heading can receive it through its
  // tabIndex of -1.
  useEffect(() => heading.current?.focus(), []);
  // Keyed by the revision, so that reviews of different revisions are kept apart.
  const loaded = useFresh(waiting.revisionId, () => categoryReviewService.open(waiting));
  const isRefused = 'error' in loaded && loaded.error?.status === 403;
  // As in the desk, a 403 makes the operator's access be checked again, once for each time the
  // load turns into a refusal.
  useEffect(() => {
    if (isRefused) checkAccess();
  }, [isRefused, checkAccess]);
  // Kept here and not in the dialog, so that the text survives closing the dialog or changing from
  // one decision to the other.
  const [reason, setReason] = useState('');
  // The review is stored at the moment of the click. If a refusal makes the pane load again, the
  // open dialog still holds what the operator had in front of them, and not a newer state they
  // have not read.
  const [chosen, setChosen] = useState<{ decision: CategoryDecision; seen: CategoryReview }>();
  // The outer data is the envelope of the load, the inner one the review. Until it is there, seen
  // is undefined and the footer with the two buttons stays away.
  const seen = loaded.state === 'there' ? loaded.data.data : undefined;
  // The name may be missing. The empty text then serves the label, the heading and the toast.
  const business = waiting.businessDisplayName ?? '';
  // A single typed character, even a space, counts as unsaved work. An empty reason reports the
  // pane as clean, also right after mounting.
  useEffect(() => reportWork({ dirty: reason !== '', pending: false }), [reportWork, reason]);
  return (
    <Aside className="operator-case operator-categories" label={business} onClose={onClose}>
      <header>
        <h2 ref={heading} tabIndex={-1}>
          <bdi>{business}</bdi>
        </h2>
        <IconButton icon="close" label={texts.close} onClick={onClose} />
      </header>
      <ScrollArea>
        <WhenLoaded loaded={loaded} topic="categoryRefusal">
          {({ data: { revision, snapshot, referencedProducts, sourceDraftMatches } }) => (
            <>
              {!sourceDraftMatches && <Notice tone="warning">{t('review.changed')}</Notice>}
              <KeyValue
                rows={[
                  { label: tReview('field.revision'), value: revision.version },
                  {
                    label: tReview('field.submitted'),
                    value: dateTimeService.formatCompactDateTime(revision.submittedAt),
                  },
                ]}
              />
              {snapshot.categories.length ? (
                <ol>
                  {snapshot.categories.map(({ categoryId, label, slug, productIds }) => (
                    <li key={categoryId}>
                      <h3>
                        <bdi>{label}</bdi> <small>/{slug}</small>
                      </h3>
                      <ul>
                        {productIds.map(productId => {
                          // A product can be absent from the list or come without a card. Both end
                          // in undefined, and the text for products that are not public appears in
                          // place of a name.
                          const card = referencedProducts.find(one => one.productId === productId)?.card;
                          return (
                            <li key={productId}>{card ? <bdi>{card.name}</bdi> : <em>{t('review.notPublic')}</em>}</li>
                          );
                        })}
                      </ul>
                    </li>
                  ))}
                </ol>
              ) : (
                <p>{t('review.empty')}</p>
              )}
            </>
          )}
        </WhenLoaded>
      </ScrollArea>
      {seen?.canReview && (
        <footer>
          <Button onClick={() => setChosen({ decision: 'rejected', seen })}>{tReview('verb.requires_changes')}</Button>
          <Button kind="primary" onClick={() => setChosen({ decision: 'approved', seen })}>
            {tReview('verb.approved')}
          </Button>
        </footer>
      )}
      {chosen && (
        <DecisionDialog
          {...chosen}
          {...{ business, reason, reportWork }}
          onChange={setReason}
          onRefused={loaded.reload}
          onDone={() => {
            // The decision "rejected" is worded as a request for changes here, just as on its
            // button.
            pushToast(
              tReview(chosen.decision === 'approved' ? 'state.approved' : 'state.requires_changes'),
              'success',
              business,
            );
            // The reason is still in the state, so the effect above would not report a clean pane.
            // This has to come before onDecided, with which the desk takes the pane away.
            reportWork({ dirty: false, pending: false });
            onDecided();
          }}
          onClose={() => setChosen(undefined)}
        />
      )}
    </Aside>
  );
}
