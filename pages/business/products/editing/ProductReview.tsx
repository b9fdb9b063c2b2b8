import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { openBusiness } from '../../opening/openBusiness.ts';
import { useSectionWays } from '../../owner/useSectionWays.ts';
import { canPublish, canSubmit, isShownToAll, type ProductOwnerWorkspace } from '../productOwnerWorkspace.ts';
import { productText } from '../productText.ts';
import type { ProductWork } from './useProductOwnerController.ts';

interface ProductReviewProps {
  product: ProductOwnerWorkspace;
  /** Null for a business that only its team sees. */
  businessSlug: string | null;
  /** Something is written that isn't saved. */
  isDirty: boolean;
  work: ProductWork | undefined;
  onSubmit(): unknown;
  onPublish(): unknown;
}

/** How far a product is on its way to everybody, and the next step. */
export function ProductReview({ product, businessSlug, isDirty, work, onSubmit, onPublish }: ProductReviewProps) {
  const { t } = productText.useTexts();
  const { t: tBusiness } = useTranslation('business');
  const shell = useShell();
  const openShowcase = useSectionWays(product.organizationId, product.membershipRole)('presentation');
  const { draft, latestRevision, publication } = product;
  const isAccepted = latestRevision?.state === 'approved' || latestRevision?.state === 'published';
  const isOutdated = latestRevision !== null && latestRevision.draftVersion !== draft.version;

  async function ask(what: 'submit' | 'publish', act: () => unknown) {
    const question = { title: t(`${what}.question`), body: t(`${what}.body`), verb: t('review.confirm') };
    if (await askToConfirm(shell, question)) act();
  }
  const shown = { productSlug: draft.fields.slug, variantId: null, countryCode: null };
  return (
    <section className="business-product-review" aria-label={t('review.title')}>
      <GroupHeading hint={t('review.separate')}>{t('review.title')}</GroupHeading>
      <KeyValue
        rows={[
          { label: t('review.draft'), value: draft.version },
          {
            label: t('review.latest'),
            value: latestRevision ? t(`state.${latestRevision.state}`) : t('review.none'),
          },
          {
            label: t('review.public'),
            value: publication ? t(`state.${publication.state}`) : t('review.hidden'),
          },
        ]}
      />
      {!businessSlug && isShownToAll(product) && (
        <Notice
          icon="eyeOff"
          action={openShowcase && { label: tBusiness('sections.showcase'), onSelect: openShowcase }}
        >
          {t('review.closed')}
        </Notice>
      )}
      {latestRevision?.publicReason && (
        <Notice tone={isAccepted ? 'success' : 'warning'}>{latestRevision.publicReason}</Notice>
      )}
      {isOutdated && <p>{t('review.outdated')}</p>}
      {isDirty && (canSubmit(product) || canPublish(product)) && <p>{t('review.saveFirst')}</p>}
      {canSubmit(product) && (
        <Button
          kind={isDirty ? 'default' : 'primary'}
          busy={work === 'submit'}
          disabled={isDirty}
          onClick={() => void ask('submit', onSubmit)}
        >
          {t('submit.verb')}
        </Button>
      )}
      {canPublish(product) && (
        <Button
          kind="primary"
          busy={work === 'publish'}
          disabled={isDirty}
          onClick={() => void ask('publish', onPublish)}
        >
          {t('publish.verb')}
        </Button>
      )}
      {businessSlug && isShownToAll(product) && !isOutdated && (
        <Button kind="quiet" icon="eye" onClick={() => void openBusiness(shell, { businessSlug, ...shown })}>
          {t('review.view')}
        </Button>
      )}
    </section>
  );
}
