import { type ReactNode, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useSteady } from '#core/state/useSteady.ts';
import { Tabs } from '#ui/choices/Tabs.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { lookAt } from '#ui/layout/lookAt.ts';
import { SaveBar } from '#ui/layout/SaveBar.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { SettingsButton } from '../../owner/SettingsButton.tsx';
import { StructuredDetailsEditor } from '../details/StructuredDetailsEditor.tsx';
import { findDetailFault } from '../findDetailFault.ts';
import { coreNames, isCoreValue, isWholePrice, offeredNames, type ProductCore, priceOf } from '../productCore.ts';
import { productEditorErrorText, productText } from '../productText.ts';
import type { StructuredProductDetails } from '../structuredProductDetails.ts';
import { BasicFields } from './BasicFields.tsx';
import { ClashChoice } from './ClashChoice.tsx';
import { isBehind, isCoreChanged, isDetailed } from './editedProduct.ts';
import type { useProductOwnerController } from './useProductOwnerController.ts';

interface ProductFormProps {
  editing: ReturnType<typeof useProductOwnerController>;
  /** Of its pictures. */
  addresses: ReadonlyMap<string, string>;
  /** Begins the details. Undefined while they can't begin. */
  onDetails: (() => void) | undefined;
}

const none: StructuredProductDetails['mediaAssignments'] = [];

const isCoreWhole = (core: ProductCore, hasOffers: boolean): boolean =>
  coreNames.every(name => (hasOffers && offeredNames.includes(name)) || isCoreValue(name, core[name])) &&
  (hasOffers || isWholePrice(priceOf(core)));

/** What somebody writes of a product: what everybody reads first, and its details. Each is saved by itself. */
export function ProductForm({ editing, addresses, onDetails }: ProductFormProps) {
  const { t, locale } = productText.useTexts();
  const [tab, setTab] = useState<'basic' | 'details'>('basic');
  const { edited, work, outcome, write } = editing;
  const { product, now, base } = edited;
  const { core, details } = now;
  const isCoreDirty = isCoreChanged(edited);
  const areDetailsDirty = isDetailed(edited);
  const isDirty = isCoreDirty || areDetailsDirty;
  const hasOffers = details !== null;
  const isWhole = isCoreWhole(core, hasOffers);
  // Looking through hundreds of variants may wait for the letter that somebody types.
  const checked = useDeferredValue(areDetailsDirty ? details : null);
  const fault = useMemo(() => (checked ? findDetailFault(checked) : undefined), [checked]);
  const changeCore = useSteady((changes: Partial<ProductCore>) => write({ core: { ...core, ...changes } }));
  const changeDetails = useSteady((details: StructuredProductDetails) => write({ details }));
  const form = useRef<HTMLDivElement>(null);
  const showPrices = useSteady(() => {
    flushSync(() => setTab('details'));
    const prices = form.current?.querySelector<HTMLElement>('[data-prices]');
    lookAt(prices?.querySelector('input') ?? prices ?? null);
  });
  useEffect(() => {
    // The button that was pressed has done its work and is gone.
    if (outcome === 'saved') takeLostFocus(form.current);
  }, [outcome]);

  function tellState(): { tone?: 'danger' | 'success'; message?: ReactNode } {
    if (typeof outcome === 'object') return { tone: 'danger', message: productEditorErrorText(outcome.error, locale) };
    if (isCoreDirty && !isWhole) return { message: t('save.checkCore') };
    if (fault?.code === 'INVALID_STRUCTURED_PRODUCT') return { message: t('save.checkDetails') };
    if (fault) return { message: productEditorErrorText(fault, locale) };
    if (edited.isMixed) return { message: t('save.mixed') };
    if (outcome === 'saved' && !isDirty) return { tone: 'success', message: t('save.done') };
    if (areDetailsDirty) return { message: t('save.apart') };
    return { message: isCoreDirty ? t('save.openCore') : undefined };
  }
  if (isBehind(edited)) return <ClashChoice edited={edited} onSettle={editing.settle} />;
  const state = tellState();
  return (
    <div ref={form} tabIndex={-1} className="business-product-form">
      <Tabs
        label={t('tab.label')}
        value={tab}
        onChange={setTab}
        options={[
          { value: 'basic', label: t('tab.basic'), news: isCoreDirty ? t('save.open') : undefined },
          {
            value: 'details',
            label: t('tab.details'),
            disabled: !product,
            news: areDetailsDirty ? t('save.open') : undefined,
          },
        ]}
      >
        {/* Both stay, so that nothing half typed is lost. */}
        <div hidden={tab !== 'basic'}>
          <BasicFields core={core} onChange={changeCore} isNew={!product} hasOffers={hasOffers} onOffers={showPrices} />
        </div>
        <div hidden={tab !== 'details'}>
          {details ? (
            <StructuredDetailsEditor
              details={details}
              saved={base.details?.mediaAssignments ?? none}
              onChange={changeDetails}
              addresses={addresses}
              fault={fault}
            />
          ) : (
            <EmptyRoom
              small
              scene="shelf"
              title={t('details.title')}
              text={t(onDetails ? 'details.body' : 'details.saveFirst')}
              verb={t('details.verb')}
              onAct={onDetails}
            />
          )}
        </div>
      </Tabs>
      {(isDirty || !product || state.message) && (
        <SaveBar {...state}>
          {/* Whose address on the web it is, the service finds out once the business names it there. */}
          {product && typeof outcome === 'object' && outcome.error.code === 'BUSINESS_DESTINATION_UNVERIFIED' && (
            <SettingsButton {...product} />
          )}
          {product && areDetailsDirty && details && (
            <Button
              kind={isCoreDirty ? 'default' : 'primary'}
              busy={work === 'details'}
              disabled={fault !== undefined}
              onClick={() => editing.saveStructured(product, details)}
            >
              {t('save.details')}
            </Button>
          )}
          {(isCoreDirty || !product) && (
            <Button
              kind="primary"
              busy={work === 'core'}
              disabled={!isWhole}
              onClick={() => (product ? editing.saveCorePatch(product) : editing.createDraft())}
            >
              {t(product ? 'save.core' : 'save.create')}
            </Button>
          )}
        </SaveBar>
      )}
    </div>
  );
}
