import { useEffect, useReducer, useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SellerDestinationDialog } from '../../leaving/SellerDestinationDialog.tsx';
import { sellerNoticeConsentStore } from '../../leaving/sellerNoticeConsentStore.ts';
import { isSellerDestinationValid, type WantedDestination } from '../productService.ts';
import type { ProductOffer, ProductVariant, PublishedProduct } from '../publishedProduct.ts';
import { openSellerPage } from './openSellerPage.ts';

interface SellerButtonProps {
  product: PublishedProduct;
  variant: ProductVariant | null;
  /** Null until somebody can take it. */
  offer: ProductOffer | null;
  describedBy: string;
  onOutdated(): void;
}

/** The way to whoever sells it. People are told once for each domain that they leave the application. */
export function SellerButton({ product, variant, offer, describedBy, onOutdated }: SellerButtonProps) {
  const { t } = useTranslation('products');
  const { userId: subjectId } = useShell();
  const [asking, setAsking] = useState<{ for: string; isFailed: boolean }>();
  const [, lookAgain] = useReducer((times: number) => times + 1, 0);
  const { identity, revision } = product;
  const destination = offer?.destination && isSellerDestinationValid(offer.destination) ? offer.destination : null;
  const key = [revision.id, variant?.id, offer?.id, destination?.url].join();
  const current = useRef<string>(undefined);
  useEffect(() => {
    current.current = key;
    return () => {
      current.current = undefined;
    };
  }, [key]);
  const isOvertaken = asking !== undefined && asking.for !== key;
  useEffect(() => {
    if (!isOvertaken) return;
    setAsking(undefined);
    pushToast(t('seller.changed'), 'info');
  }, [isOvertaken, t]);

  if (!offer || !destination) {
    return (
      <>
        <Button kind="primary" size="l" icon="externalLink" disabled aria-describedby={describedBy}>
          {t('seller.visit')}
        </Button>
        {offer && <small className="business-offer-hint">{t('seller.missing')}</small>}
      </>
    );
  }
  const { domain, domainRevision } = destination;
  const consent = { subjectId, organizationId: identity.organizationId, domain: domain.toLowerCase(), domainRevision };
  const isKnown = sellerNoticeConsentStore.has(consent);
  const wanted: WantedDestination = {
    productId: identity.productId,
    revisionId: revision.id,
    offerId: offer.id,
    variantId: variant?.id ?? null,
    countryCode: offer.countryCode,
    ...destination,
  };

  async function open() {
    const answer = await openSellerPage(wanted, () => current.current === key);
    if (answer.ok || answer.error.code !== 'SELLER_PAGE_UNCONFIRMED') return answer;
    // The business has changed something: people should see what.
    pushToast(t('seller.changed'), 'info');
    setAsking(undefined);
    onOutdated();
    return undefined;
  }
  async function visit() {
    if (!isKnown) return setAsking({ for: key, isFailed: false });
    if ((await open())?.ok === false) setAsking({ for: key, isFailed: true });
  }
  function remind() {
    if (sellerNoticeConsentStore.forget(consent)) lookAgain();
    else pushToast(t('seller.notRemembered'), 'error');
  }
  return (
    <>
      <Button kind="primary" size="l" icon="externalLink" aria-describedby={describedBy} onClick={visit}>
        {t('seller.visit')}
      </Button>
      <small className="business-offer-hint">
        <Icon name="lock" size="xs" />
        {t('seller.purchase', { domain })}
      </small>
      {isKnown && (
        <Button kind="quiet" size="s" onClick={remind}>
          {t('seller.remind')}
        </Button>
      )}
      {asking?.for === key && (
        <SellerDestinationDialog
          domain={domain}
          thing={[identity.name, variant?.title].filter(Boolean).join(' · ')}
          consent={consent}
          isFailed={asking.isFailed}
          onOpen={open}
          onClose={() => setAsking(undefined)}
        />
      )}
    </>
  );
}
