import { useEffect } from 'react';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import type { NotificationItem } from '#notifications/inbox/notificationItem.ts';
import { useReadNotices } from '#notifications/inbox/useReadNotices.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { explainFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SaveBar } from '#ui/layout/SaveBar.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { OwnerSectionProps } from '../owner/ownerSections.ts';
import { PresentationReview } from './editing/PresentationReview.tsx';
import { SetupFields } from './editing/SetupFields.tsx';
import { SlideFields } from './editing/SlideFields.tsx';
import { showcaseText } from './editing/showcaseText.ts';
import { type PresentationWork, useEditedPresentation } from './editing/useEditedPresentation.ts';
import { isWhole, listProducts } from './presentationContent.ts';
import './PresentationSection.css';

/** Tells what operators have decided about a business. */
const isAbout =
  (organizationId: string) =>
  ({ localCopy }: NotificationItem): boolean =>
    localCopy?.kind === 'profileReview' && localCopy.organizationId === organizationId;

/** Where a team writes how its business presents itself, hands that in and publishes it. */
export function PresentationSection({ business, onWork, onChanged }: Omit<OwnerSectionProps, 'role' | 'mayChange'>) {
  const { t, locale } = showcaseText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const { navigation, use } = useShell();
  const { organizationId } = business;
  const editing = useEditedPresentation(organizationId);
  const { loaded, isDirty, isBehind, work } = editing;
  const isPending = work !== undefined;
  const news = useStoreValue(use(notificationCenter), ({ items }) => items.find(isAbout(organizationId))?.id);
  useReloadAfter(news, loaded.reload);
  useReadNotices(isAbout(organizationId), true);
  useEffect(() => onWork({ dirty: isDirty, pending: isPending }), [onWork, isDirty, isPending]);
  useEffect(() => () => onWork({ dirty: false, pending: false }), [onWork]);

  async function tell(what: PresentationWork, isDone: Promise<boolean>) {
    if (!(await isDone)) return;
    pushToast(t(`done.${what}`), 'success');
    // The first opens the page of the business.
    if (what === 'publish') onChanged();
  }
  return (
    <WhenLoaded loaded={loaded} skeleton={<Skeleton shape="card" rows={3} />}>
      {({ data: own }) => {
        const content = editing.contentOf(own);
        const { eligibleProducts: products } = own;
        const shown = listProducts(content);
        if (!products.length && !shown.length) {
          return (
            <EmptyRoom
              scene="shelf"
              title={t('noProducts.title')}
              text={t('noProducts.text')}
              kind="primary"
              verb={t('noProducts.verb')}
              onAct={() => void navigation.open({ view: 'businessOwner', organizationId, section: 'products' })}
            />
          );
        }
        const fault = isWhole(content) ? undefined : t('save.emptySetup');
        const refusal = editing.refusal && explainFailure(editing.refusal, locale);
        return (
          <div className="business-presentation">
            {isBehind ? (
              <EmptyRoom small scene="letterbox" title={t('clash.title')} text={t('clash.body')}>
                <Button onClick={() => editing.settle(own, false)}>{t('clash.theirs')}</Button>
                <Button onClick={() => editing.settle(own, true)}>{t('clash.own')}</Button>
              </EmptyRoom>
            ) : (
              <div>
                <SlideFields
                  slides={content.slides}
                  products={products}
                  onChange={slides => editing.write(own, { slides })}
                />
                <SetupFields
                  scenes={content.scenes}
                  products={products}
                  onChange={scenes => editing.write(own, { scenes })}
                />
                {(isDirty || refusal) && (
                  <SaveBar tone={refusal ? 'danger' : undefined} message={refusal ?? fault ?? t('save.open')}>
                    {isDirty && (
                      <Button
                        kind="primary"
                        busy={work === 'save'}
                        disabled={fault !== undefined}
                        onClick={() => void tell('save', editing.save(own, content))}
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
              work={work}
              onSubmit={() => void tell('submit', editing.submit(own))}
              onPublish={revision => void tell('publish', editing.publish(own, revision))}
              onUnpublish={() => void tell('unpublish', editing.unpublish(own))}
            />
          </div>
        );
      }}
    </WhenLoaded>
  );
}
