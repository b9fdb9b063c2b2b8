import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { useFailure } from '#core/loading/useFailure.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { isSame } from '#core/values/isSame.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { NotificationItem } from '#notifications/inbox/notificationItem.ts';
import { useLatestNews } from '#notifications/inbox/useLatestNews.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { tellOnce } from '../../contract/tellOnce.ts';
import type { OwnerSectionProps } from '../../owner/ownerSections.ts';
import { unsavedWork } from '../../unsaved/unsavedWork.ts';
import { useUnsavedWork } from '../../unsaved/useUnsavedWork.ts';
import { ProductMediaSection } from '../pictures/ProductMediaSection.tsx';
import { useProductMediaInventory } from '../pictures/useProductMediaInventory.ts';
import { offeredNames } from '../productCore.ts';
import { explainOldProduct, productText } from '../productText.ts';
import { addPicture, seedStructuredDetails } from '../seedStructuredDetails.ts';
import { createEditorState, isBehind, isCoreChanged, isDetailed, type ProductEditorState } from './editedProduct.ts';
import { ProductForm } from './ProductForm.tsx';
import { ProductReview } from './ProductReview.tsx';
import { useProductOwnerController } from './useProductOwnerController.ts';
import './ProductEditor.css';

interface ProductEditorProps extends Pick<OwnerSectionProps, 'business' | 'onWork'> {
  /** Null for one that isn't there yet. */
  productId: string | null;
  /** With which a new one begins. */
  currency: string | undefined;
  /** A new one is kept, and nothing of it waits to be. */
  onCreated(productId: string): void;
  onClose(): void;
}

/** Of what they write, so much outlives a restart. The rest is read anew. */
type UnsavedProduct = Pick<ProductEditorState, 'base' | 'now' | 'baseVersion'>;

/** Where somebody writes a product, brings its pictures, hands it in and publishes it. */
export function ProductEditor({ business, onWork, productId, currency, onCreated, onClose }: ProductEditorProps) {
  const { t, locale } = productText.useTexts();
  const { t: tShop } = useTranslation('products');
  const texts = useUiTexts();
  const shell = useShell();
  const { organizationId, publicSlug: businessSlug } = business;
  const unsaved = shell.use(unsavedWork);
  const editing = useProductOwnerController(organizationId, productId, () => ({
    ...createEditorState(currency),
    ...unsaved.read<UnsavedProduct>(productId ?? `${organizationId} product`),
  }));
  const { edited, loaded, work, write } = editing;
  const { product, now, base } = edited;
  useFailure(loaded);
  const { core, details } = now;
  const isDecision = ({ localCopy }: NotificationItem) =>
    localCopy?.kind === 'productReview' && localCopy.productId === product?.productId;
  useReloadAfter(useLatestNews(isDecision), loaded.reload);
  const [isBringing, setBringing] = useState(false);

  const isDirty = isCoreChanged(edited) || isDetailed(edited);
  const { baseVersion } = edited;
  const typed = useMemo<UnsavedProduct>(() => ({ base, now, baseVersion }), [base, now, baseVersion]);
  useUnsavedWork(product?.productId ?? productId ?? `${organizationId} product`, isDirty ? typed : undefined);
  const isPending = work !== undefined || isBringing;
  useEffect(() => onWork({ dirty: isDirty, pending: isPending }), [onWork, isDirty, isPending]);
  useEffect(() => () => onWork({ dirty: false, pending: false }), [onWork]);
  const created = !productId && !isDirty && !isPending ? product?.productId : undefined;
  const tellCreated = useEffectEvent(onCreated);
  useEffect(() => {
    if (created) tellCreated(created);
  }, [created]);

  // Offers begin with what is saved of the price. What is typed of it would be lost.
  const canBegin = product !== undefined && offeredNames.every(name => isSame(core[name], base.core[name]));
  const begun = details ?? (canBegin ? seedStructuredDetails(base.core, product.productId) : undefined);
  const isOutdated = product !== undefined && isBehind(edited);
  const add = begun && !isOutdated ? (id: string) => write({ details: addPicture(begun, id) }) : undefined;
  const assigned = details?.mediaAssignments.map(({ mediaId }) => mediaId) ?? [];
  const pictures = useProductMediaInventory(product, assigned, add);
  useFailure(pictures.uploads);

  async function leave() {
    const question = {
      title: t('leave.title'),
      body: t('leave.body'),
      verb: t('leave.verb'),
      refusal: t('leave.stay'),
    };
    if (isDirty && !(await askToConfirm(shell, { ...question, tone: 'danger' }))) return;
    onWork({ dirty: false });
    onClose();
  }
  const back = (
    <Button kind="quiet" icon="arrowLeft" disabled={isPending} onClick={() => void leave()}>
      {tShop('catalogue.title')}
    </Button>
  );
  if (productId && !product) {
    return (
      <div className="business-product-editor">
        <header>{back}</header>
        <WhenLoaded loaded={loaded} skeleton={<Skeleton shape="card" rows={3} />}>
          {() => null}
        </WhenLoaded>
      </div>
    );
  }

  const [own, uploads] = tellOnce(loaded, pictures.uploads);
  return (
    <div className="business-product-editor">
      <header>
        {back}
        <h2>{base.core.name || t('editor.new')}</h2>
      </header>
      {'error' in own && own.error && (
        <Notice tone="warning" icon="warning" action={{ label: texts.retry, onSelect: own.reload }}>
          {explainOldProduct(own.error, locale)}
        </Notice>
      )}
      <div className="business-product-columns">
        <ProductForm
          editing={editing}
          addresses={pictures.addresses}
          onDetails={begun && (() => write({ details: begun }))}
        />
        <aside>
          {product ? (
            <>
              <ProductMediaSection
                {...pictures}
                uploads={uploads}
                place={product}
                assigned={assigned}
                onAdd={add}
                hint={begun ? undefined : t('details.saveFirst')}
                onBusy={setBringing}
              />
              <ProductReview
                product={product}
                businessSlug={businessSlug}
                isDirty={isDirty || isOutdated}
                work={work}
                onSubmit={() => editing.submitRevision(product)}
                onPublish={() => editing.publishApprovedRevision(product)}
              />
            </>
          ) : (
            <p className="business-product-hint">{t('upload.first')}</p>
          )}
        </aside>
      </div>
    </div>
  );
}
