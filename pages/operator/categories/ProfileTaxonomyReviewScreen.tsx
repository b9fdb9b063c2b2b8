/*
 * Fits the shared SubmissionDesk to category revisions: it supplies the service, the extra column,
 * the texts and the way a decision is sent. The desk hands the loaded review to the child
 * function, which shows it through SubmittedCategories. Sending runs through sendCategoryDecision,
 * wrapped by sending, and not through the service object.
 */
import { mostProducts } from '#business/categories/categoryRecords.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { sending } from '../center/sending.ts';
import { SubmissionDesk } from '../deciding/SubmissionDesk.tsx';
import { type CategoryReview, categoryReviewService, sendCategoryDecision } from './categoryReviewService.ts';
import './ProfileTaxonomyReviewScreen.css';

/** How businesses want to sort their products, for those who look at it first. */
export function ProfileTaxonomyReviewScreen() {
  const { t } = useTranslation('categories');
  return (
    <SubmissionDesk
      title="desk.categories"
      intro={t('review.intro')}
      service={categoryReviewService}
      decide={({ organizationId, revision: { revisionId, snapshotHash }, contextDigest }, ...wish) => {
        // Just the id and the hash of the revision go along, together with the organization and
        // the contextDigest, so the decision refers to exactly the content that was reviewed. The
        // remaining arguments of the desk are passed on unchanged in wish.
        const revision = { revisionId, snapshotHash };
        return sending(sendCategoryDecision, [{ organizationId, revision, contextDigest }, ...wish]);
      }}
      nameOf={({ businessDisplayName }) => businessDisplayName ?? ''}
      columns={[
        {
          key: 'draft',
          label: t('review.draft'),
          align: 'end',
          priority: 3,
          // The column shows which version of the draft the submission was taken from.
          render: ({ sourceDraftVersion }) => sourceDraftVersion,
        },
      ]}
      explainBlocked={({ sourceDraftMatches }) => t(sourceDraftMatches ? 'review.closed' : 'review.changed')}
    >
      {review => <SubmittedCategories {...review} />}
    </SubmissionDesk>
  );
}

/**
 * Renders the content of the submission as it was handed in. The categories come from the
 * snapshot, which holds nothing but product ids; the names are looked up in referencedProducts. A
 * snapshot without categories gets a sentence of its own instead of an empty list.
 */
function SubmittedCategories({ revision, snapshot, referencedProducts }: CategoryReview) {
  const { t } = useTranslation('categories');
  const { t: tReview } = useTranslation('productReview');
  // Without a reason, the row for it is left out altogether.
  const { decisionReason } = revision;
  // Undefined if the product is not in the list or has no card. The caller then writes that it is
  // not public, so the entry stays visible and the list still matches the count in the heading.
  const nameOf = (id: string) => referencedProducts.find(({ productId }) => productId === id)?.card?.name;
  return (
    <>
      <KeyValue
        rows={[
          { label: t('review.draft'), value: revision.sourceDraftVersion },
          { label: t('review.status'), value: t(`review.status.${revision.status}`) },
          // Another operator was faster.
          ...(decisionReason ? [{ label: tReview('submission.reason'), value: <bdi>{decisionReason}</bdi> }] : []),
        ]}
      />
      <Notice>{t('review.scope')}</Notice>
      <h3>{t('review.snapshot')}</h3>
      <p>{tReview('changesNext')}</p>
      {snapshot.categories.length ? (
        <ol className="operator-categories">
          {snapshot.categories.map(({ categoryId, slotNumber, label, slug, productIds }) => (
            <li key={categoryId}>
              <h3>
                <small>{t('review.slot', { number: slotNumber })}</small> <bdi>{label}</bdi> <small>/{slug}</small>
                <small>{t('review.products', { count: productIds.length, most: mostProducts })}</small>
              </h3>
              <ul>
                {productIds.map(id => (
                  <li key={id}>{nameOf(id) ? <bdi>{nameOf(id)}</bdi> : <em>{t('review.notPublic')}</em>}</li>
                ))}
              </ul>
            </li>
          ))}
        </ol>
      ) : (
        <p>{t('review.empty')}</p>
      )}
    </>
  );
}
