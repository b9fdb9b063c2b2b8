import { useEffect, useState } from 'react';
import { useFailure } from '#core/loading/useFailure.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { explainFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Tabs } from '#ui/choices/Tabs.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SaveBar } from '#ui/layout/SaveBar.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { OwnerSectionProps } from '../owner/ownerSections.ts';
import { useBusinessNews } from '../owner/useBusinessNews.ts';
import { unsavedWork } from '../unsaved/unsavedWork.ts';
import { useUnsavedWork } from '../unsaved/useUnsavedWork.ts';
import { PresentationReview } from './editing/PresentationReview.tsx';
import { SetupFields } from './editing/SetupFields.tsx';
import { SlideFields } from './editing/SlideFields.tsx';
import { showcaseText } from './editing/showcaseText.ts';
import { type PresentationWork, usePresentationController } from './editing/usePresentationController.ts';
import { isWhole, listProducts } from './presentationContent.ts';
import { Showcase } from './Showcase.tsx';
import { buildProfilePresentationModel } from './showcaseService.ts';
import './PresentationEditor.css';

/** Where a team writes how its business presents itself, hands that in and publishes it. */
export function PresentationEditor({
  business,
  onWork,
  onChanged,
}: Pick<OwnerSectionProps, 'business' | 'onWork' | 'onChanged'>) {
  const { t, locale } = showcaseText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const { navigation, use } = useShell();
  const { organizationId } = business;
  const workId = `${organizationId} showcase`;
  const unsaved = use(unsavedWork);
  const editing = usePresentationController(organizationId, () => unsaved.read(workId));
  useUnsavedWork(workId, editing.unsaved);
  const { loaded, own, content, isDirty, work } = editing;
  useFailure(loaded);
  const [tab, setTab] = useState<'edit' | 'preview'>('edit');
  const isPending = work !== undefined;
  useReloadAfter(useBusinessNews('profileReview', organizationId), loaded.reload);
  useEffect(() => onWork({ dirty: isDirty, pending: isPending }), [onWork, isDirty, isPending]);
  useEffect(() => () => onWork({ dirty: false, pending: false }), [onWork]);

  if (!own) {
    return (
      <WhenLoaded loaded={loaded} skeleton={<Skeleton shape="card" rows={3} />}>
        {() => null}
      </WhenLoaded>
    );
  }
  const { eligibleProducts: products } = own;
  const isEmpty = !listProducts(content).length;
  const isGone = (id: string) => !products.some(({ productId }) => productId === id);
  if (!products.length && isEmpty) {
    return (
      <EmptyRoom
        scene="shelf"
        title={t('noProducts.title')}
        text={t(business.publicSlug ? 'noProducts.text' : 'review.closed')}
        kind="primary"
        verb={t('noProducts.verb')}
        onAct={() => void navigation.open({ view: 'businessOwner', organizationId, section: 'products' })}
      />
    );
  }

  async function tell(what: PresentationWork, isDone: Promise<boolean>) {
    if (!(await isDone)) return;
    pushToast(t(`done.${what}`), 'success');
    // The first opens the page of the business.
    if (what === 'publish') onChanged();
  }
  const fault = isWhole(content) ? undefined : t('save.emptySetup');
  const explain = (error: ServiceError) =>
    ['VERSION_CONFLICT', 'CONTEXT_STALE'].includes(error.code) ? t('refusal.changed') : explainFailure(error, locale);
  const error = editing.refusal ?? ('error' in loaded ? loaded.error : undefined);
  return (
    <div className="business-presentation">
      {editing.needsRebase ? (
        <EmptyRoom small scene="letterbox" title={t('clash.title')} text={t('clash.body')}>
          <Button onClick={() => editing.settle(false)}>{t('clash.theirs')}</Button>
          <Button onClick={() => editing.settle(true)}>{t('clash.own')}</Button>
        </EmptyRoom>
      ) : (
        <div>
          <Tabs
            label={t('tab.label')}
            value={tab}
            onChange={setTab}
            options={[
              { value: 'edit', label: t('tab.edit') },
              { value: 'preview', label: t('tab.preview'), disabled: isEmpty },
            ]}
          >
            {/* It stays, so that what is open stays open. */}
            <fieldset hidden={tab !== 'edit'} disabled={!own.can.saveDraft}>
              <SlideFields
                slides={content.slides}
                products={products}
                onChange={slides => editing.setDraft({ slides })}
              />
              <SetupFields
                scenes={content.scenes}
                products={products}
                onChange={scenes => editing.setDraft({ scenes })}
              />
            </fieldset>
            {tab === 'preview' && <Showcase {...buildProfilePresentationModel(content, products)} />}
          </Tabs>
          {(isDirty || error) && (
            <SaveBar tone={error ? 'danger' : undefined} message={error ? explain(error) : (fault ?? t('save.open'))}>
              {isDirty && (
                <Button kind="quiet" disabled={isPending} onClick={editing.discardDraft}>
                  {t('save.discard')}
                </Button>
              )}
              {isDirty && (
                <Button
                  kind="primary"
                  busy={work === 'save'}
                  disabled={fault !== undefined}
                  onClick={() => void tell('save', editing.saveDraft(own))}
                >
                  {tCommon('action.save')}
                </Button>
              )}
            </SaveBar>
          )}
        </div>
      )}
      <PresentationReview
        business={business}
        own={own}
        isDirty={isDirty}
        hasGone={listProducts(content).some(isGone)}
        work={work}
        onSubmit={() => void tell('submit', editing.submit(own))}
        onPublish={revision => void tell('publish', editing.publish(own, revision))}
        onUnpublish={() => void tell('unpublish', editing.unpublish(own))}
      />
    </div>
  );
}
