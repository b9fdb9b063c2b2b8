import { useFailure } from '#core/loading/useFailure.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { CoverBack } from '#ui/people/CoverBack.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { usePublicProfileCatalog } from '../catalogue/usePublicProfileCatalog.ts';
import { tellOnce } from '../contract/tellOnce.ts';
import { useFresh } from '../contract/useFresh.ts';
import { NothingHere } from '../opening/NothingHere.tsx';
import { showcaseService } from '../presentation/showcaseService.ts';
import { BusinessAside } from './page/BusinessAside.tsx';
import { BusinessHead } from './page/BusinessHead.tsx';
import { BusinessProfileCatalog } from './page/BusinessProfileCatalog.tsx';
import { useSameState } from './page/useSameState.ts';
import './BusinessProfileWorkspace.css';

/** In milliseconds. */
const pause = 30_000;

/** The page that a business has for everybody. */
export function BusinessProfileWorkspace({ target, returnTo }: PlaceOf<'businessProfile'>) {
  const { t } = useTranslation('business');
  const { t: tCommon } = useTranslation('common');
  const { navigation } = useShell();
  const slug = target.businessSlug.toLowerCase();
  const categoryId = target.categoryId?.toLowerCase() ?? null;
  const catalogue = usePublicProfileCatalog(slug, categoryId);
  const showcase = useFresh(slug, () => showcaseService.read(slug));
  const { loaded } = catalogue;
  useSameState(loaded, showcase);
  const isGone = loaded.state === 'there' && !loaded.data;
  const known = isGone ? undefined : catalogue.known;
  const business = known?.business;

  // One empty answer may have been a mistake.
  function lookForBoth() {
    loaded.reload();
    showcase.reload();
  }
  useLookRegularly(lookForBoth, isGone ? pause : undefined);

  function showCategory(categoryId: string | null) {
    const { categoryId: _, ...whole } = target;
    const wanted = categoryId ? { ...whole, categoryId } : whole;
    void navigation.open({ view: 'businessProfile', target: wanted, ...(returnTo && { returnTo }) });
  }
  return (
    <>
      <Page
        ref={takeLostFocus}
        tabIndex={-1}
        className="business-page"
        label={business ? t('page.namedAria', { name: business.displayName }) : t('page.aria')}
        aria-busy={!business && loaded.state === 'waiting'}
      >
        {known && business ? (
          <ScrollArea key={business.organizationId}>
            <BusinessHead business={business} products={known.total} isFiltered={categoryId !== null} />
            <HeadingLift value={1}>
              <BusinessProfileCatalog
                business={business}
                catalogue={catalogue}
                showcase={showcase}
                categoryId={categoryId}
                onCategory={showCategory}
              />
            </HeadingLift>
          </ScrollArea>
        ) : (
          <UnknownBusiness loaded={loaded} showcase={showcase} />
        )}
        {returnTo && <CoverBack label={tCommon('action.back')} onClick={() => void navigation.open(returnTo)} />}
      </Page>
      {business && <BusinessAside business={business} />}
    </>
  );
}

interface UnknownBusinessProps {
  loaded: Loaded<unknown>;
  showcase: Loaded<unknown>;
}

/** As long as nothing is known of it, one failure is enough for people to read, and one press tries all again. */
function UnknownBusiness({ loaded, showcase }: UnknownBusinessProps) {
  const { t } = useTranslation('business');
  const { t: tCommon } = useTranslation('common');
  useFailure(showcase);
  return (
    <WhenLoaded
      loaded={tellOnce(loaded, showcase)[0]}
      awaited={t('page.loading')}
      skeleton={<AwaitedBusiness />}
      failure={tCommon('status.error')}
    >
      {() => <NothingHere />}
    </WhenLoaded>
  );
}

const AwaitedBusiness = () => (
  <>
    <PlaceCover seed="" height="page" awaited />
    <Skeleton shape="line" rows={4} />
  </>
);
