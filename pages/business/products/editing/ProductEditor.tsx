import { type ReactNode, useEffect, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Tabs } from '#ui/choices/Tabs.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SaveBar } from '#ui/layout/SaveBar.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import type { OwnerSectionProps } from '../../owner/ownerSections.ts';
import { DetailsEditor } from '../details/DetailsEditor.tsx';
import { ProductPictures } from '../pictures/ProductPictures.tsx';
import { useProductPictures } from '../pictures/useProductPictures.ts';
import { coreNames, isCoreValue, isWholePrice, offeredNames, type ProductCore, priceOf } from '../productCore.ts';
import { findDetailFault, type ProductDetails } from '../productDetails.ts';
import { addPicture, seedDetails } from '../seedDetails.ts';
import { BasicFields } from './BasicFields.tsx';
import { isBehind, isCoreChanged, isDetailed } from './editedProduct.ts';
import { isSame } from './mergeThreeWay.ts';
import { ProductReview } from './ProductReview.tsx';
import { useEditedProduct } from './useEditedProduct.ts';
import './ProductEditor.css';
import { explainRefusal, productText } from '../productText.ts';

interface ProductEditorProps extends Pick<OwnerSectionProps, 'business' | 'onWork'> {
  /** Null for one that isn't there yet. */
  productId: string | null;
  onClose(): void;
}

const isCoreWhole = (core: ProductCore, hasOffers: boolean): boolean =>
  coreNames.every(name => (hasOffers && offeredNames.includes(name)) || isCoreValue(name, core[name])) &&
  (hasOffers || isWholePrice(priceOf(core)));

/** Where somebody writes a product, brings its pictures, hands it in and publishes it. */
export function ProductEditor({ business, onWork, productId, onClose }: ProductEditorProps) {
  const { t, locale } = productText.useTexts();
  const { t: tShop } = useTranslation('products');
  const texts = useUiTexts();
  const shell = useShell();
  const { organizationId, publicSlug: businessSlug } = business;
  const editing = useEditedProduct(organizationId, productId);
  const { edited, loaded, work, outcome, write } = editing;
  const { product, now, base } = edited;
  const { core, details } = now;
  const [tab, setTab] = useState<'basic' | 'details'>('basic');
  const [pages, setPages] = useState(1);
  const assigned = details?.mediaAssignments.map(({ mediaId }) => mediaId) ?? [];
  const pictures = useProductPictures(product, assigned, pages);
  const [isBringing, setBringing] = useState(false);

  const [isCoreDirty, areDetailsDirty] = [isCoreChanged(edited), isDetailed(edited)];
  const isDirty = isCoreDirty || areDetailsDirty;
  const isPending = work !== undefined || isBringing;
  useEffect(() => onWork({ dirty: isDirty, pending: isPending }), [onWork, isDirty, isPending]);
  useEffect(() => () => onWork({ dirty: false, pending: false }), [onWork]);

  async function leave() {
    const question = {
      title: t('leave.title'),
      body: t('leave.body'),
      verb: t('leave.verb'),
      refusal: t('leave.stay'),
    };
    if (!isDirty || (await askToConfirm(shell, { ...question, tone: 'danger' }))) onClose();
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

  const hasOffers = base.details !== null;
  // Offers begin with what is saved of the price. What is typed of it would be lost.
  const canStart = product !== undefined && offeredNames.every(name => isSame(core[name], base.core[name]));
  const start = (): ProductDetails | null => details ?? (canStart ? seedDetails(base.core) : null);
  const addToDraft = (mediaId: string) => {
    const begun = start();
    if (begun) write({ details: addPicture(begun, mediaId) });
  };
  const isWhole = isCoreWhole(core, hasOffers);
  const fault = details && areDetailsDirty ? findDetailFault(details) : undefined;
  const clash = product && isBehind(edited);

  function tellState(): { tone?: 'danger' | 'success'; message?: ReactNode } {
    if (typeof outcome === 'object') {
      return { tone: 'danger', message: explainRefusal(outcome.error, locale) };
    }
    if (isCoreDirty && !isWhole) return { message: t('save.checkCore') };
    if (fault)
      return {
        message:
          fault === 'INVALID_STRUCTURED_PRODUCT' ? t('save.checkDetails') : explainRefusal({ code: fault }, locale),
      };
    if (outcome === 'saved' && !isDirty) return { tone: 'success', message: t('save.done') };
    return { message: isDirty ? t('save.open') : undefined };
  }
  const state = tellState();
  return (
    <div className="business-product-editor">
      <header>
        {back}
        <h2>{base.core.name || t('editor.new')}</h2>
      </header>
      {loaded.state !== 'waiting' && 'error' in loaded && loaded.error && (
        <Notice tone="warning" icon="warning" action={{ label: texts.retry, onSelect: loaded.reload }}>
          {explainRefusal(loaded.error, locale)}
        </Notice>
      )}
      <div className="business-product-columns">
        {clash ? (
          <EmptyRoom small scene="letterbox" title={t('clash.title')} text={t('clash.body')}>
            <Button onClick={() => editing.settle(false)}>{t('clash.current')}</Button>
            <Button onClick={() => editing.settle(true)}>{t('clash.own')}</Button>
          </EmptyRoom>
        ) : (
          <div className="business-product-form">
            <Tabs
              label={t('tab.label')}
              value={tab}
              onChange={setTab}
              options={[
                { value: 'basic', label: t('tab.basic'), news: isCoreDirty ? t('save.open') : undefined },
                {
                  ...{ value: 'details', label: t('tab.details'), disabled: !product },
                  news: areDetailsDirty ? t('save.open') : undefined,
                },
              ]}
            >
              {/* Both stay, so that nothing half typed is lost. */}
              <div hidden={tab !== 'basic'}>
                <BasicFields
                  core={core}
                  onChange={changes => write({ core: { ...core, ...changes } })}
                  isNew={!product}
                  hasOffers={hasOffers}
                  onOffers={() => setTab('details')}
                />
              </div>
              <div hidden={tab !== 'details'}>
                {details ? (
                  <DetailsEditor
                    details={details}
                    onChange={details => write({ details })}
                    addresses={pictures.addresses}
                  />
                ) : (
                  <EmptyRoom
                    small
                    scene="shelf"
                    title={t('details.title')}
                    text={canStart ? t('details.body') : t('details.saveFirst')}
                    verb={t('details.verb')}
                    onAct={canStart ? () => write({ details: start() }) : undefined}
                  />
                )}
              </div>
            </Tabs>
            {(isDirty || !product || state.message) && (
              <SaveBar {...state}>
                {product && areDetailsDirty && details && (
                  <Button
                    kind={isCoreDirty ? 'default' : 'primary'}
                    busy={work === 'details'}
                    disabled={fault !== undefined}
                    onClick={() => editing.saveDetails(product, details)}
                  >
                    {t('save.details')}
                  </Button>
                )}
                {(isCoreDirty || !product) && (
                  <Button
                    kind="primary"
                    busy={work === 'core'}
                    disabled={!isWhole}
                    onClick={() => (product ? editing.saveCore(product) : editing.create())}
                  >
                    {t(product ? 'save.core' : 'save.create')}
                  </Button>
                )}
              </SaveBar>
            )}
          </div>
        )}
        {product && (
          <aside>
            <ProductReview
              product={product}
              businessSlug={businessSlug}
              isDirty={isDirty || clash === true}
              work={work}
              onSubmit={() => editing.submit(product)}
              onPublish={() => editing.publish(product)}
            />
            <ProductPictures
              {...pictures}
              place={product}
              assigned={assigned}
              onAdd={(details || canStart) && !clash ? addToDraft : undefined}
              onMore={() => setPages(last => last + 1)}
              onBusy={setBringing}
            />
          </aside>
        )}
      </div>
    </div>
  );
}
