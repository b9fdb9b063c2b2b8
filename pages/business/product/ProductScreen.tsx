import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { BusinessLinkTarget } from '#shell/links/businessLinkRoutes.ts';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { NothingHere } from '../opening/NothingHere.tsx';
import { openBusiness } from '../opening/openBusiness.ts';
import { loadShareDialog } from './loadShareDialog.ts';
import { PublicProductPage } from './page/PublicProductPage.tsx';
import { useProduct } from './useProduct.ts';

/** One product, for whoever comes from its business, from another product or by a link. */
export function ProductScreen({ target, returnTo, isFromOutside }: PlaceOf<'businessProduct'>) {
  const { t } = useTranslation('products');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { businessSlug } = target;
  const { address, loaded, known, latest } = useProduct(target);
  const identity = known?.identity;
  const wayBack = isFromOutside ? returnTo : undefined;

  const show = (next: Partial<BusinessLinkTarget>) => void openBusiness(shell, { ...target, ...next });
  const showBusiness = () =>
    void openBusiness(shell, { businessSlug, productSlug: null, variantId: null, countryCode: null });
  return (
    <Page ref={takeLostFocus} tabIndex={-1} label={identity?.name ?? t('page.aria')} className="business-product">
      <PageHeader
        back={
          <span className="business-product-way">
            {wayBack && (
              <IconButton
                icon="arrowLeft"
                label={tCommon('action.back')}
                onClick={() => void shell.navigation.open(wayBack)}
              />
            )}
            <Button kind="quiet" icon={wayBack ? undefined : 'arrowLeft'} onClick={showBusiness}>
              {identity?.businessDisplayName ?? `@${businessSlug}`}
            </Button>
          </span>
        }
        actions={
          known && (
            <IconButton
              icon="share"
              label={t('share.title')}
              aria-haspopup="dialog"
              onClick={() =>
                shell.dialogs.open(loadShareDialog, { product: known, latest, target, onOutdated: loaded.reload })
              }
            />
          )
        }
      />
      <WhenLoaded
        loaded={loaded}
        awaited={t('page.loading')}
        skeleton={<Skeleton shape="card" />}
        failure={tCommon('status.error')}
      >
        {found =>
          found === 'missing' ? (
            <NothingHere />
          ) : (
            <ScrollArea key={address}>
              <HeadingLift value={1}>
                <PublicProductPage
                  product={found}
                  latest={latest}
                  target={target}
                  onShow={show}
                  onBusiness={showBusiness}
                  onOutdated={loaded.reload}
                />
              </HeadingLift>
            </ScrollArea>
          )
        }
      </WhenLoaded>
    </Page>
  );
}
