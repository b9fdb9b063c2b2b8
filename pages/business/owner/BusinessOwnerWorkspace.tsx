import '#i18n/locales/runningEnglish.ts';
import { useEffect, useRef, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { accountCenterLinks } from '#shell/links/accountCenterLinks.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { hasNoBusiness, ownBusinesses } from './ownBusinesses.ts';
import { BusinessOwnerTools } from './parts/BusinessOwnerTools.tsx';
import { TeamInvitations } from './parts/TeamInvitations.tsx';
import type { BusinessName } from './workspaceService.ts';
import './BusinessOwnerWorkspace.css';

/** Where people run their businesses, each by what their role allows. */
export function BusinessOwnerWorkspace({ organizationId, section, itemId }: PlaceOf<'businessOwner'>) {
  const { t } = useTranslation('businessOwner');
  const { use } = useShell();
  const own = use(ownBusinesses);
  const { businesses, invitations, error } = useStoreValue(own);
  useEffect(() => void own.look(), [own]);

  /** Whoever isn't in the team any more can still copy what they were writing there. */
  const [isUnsaved, setUnsaved] = useState(false);
  const [last, setLast] = useState<BusinessName>();
  const left = isUnsaved && [undefined, last?.organizationId].includes(organizationId) ? last : undefined;

  const wanted = organizationId ?? own.getVisited();
  const chosen = businesses?.find(business => business.organizationId === wanted) ?? left ?? businesses?.[0];
  if (chosen !== last) setLast(chosen);
  const chosenId = chosen?.organizationId;
  useEffect(() => {
    if (chosenId) own.visit(chosenId);
  }, [own, chosenId]);

  /** Whoever isn't in the team any more is told so, also when the list says it before the business itself does. */
  const knowsWhy = useRef(false);
  const before = useRef(chosen);
  useEffect(() => {
    const lost = before.current;
    before.current = chosen;
    if (!lost || !businesses || businesses.concat(chosen ?? []).some(one => one.organizationId === lost.organizationId))
      return;
    if (!knowsWhy.current) pushToast(t('team.left', { name: lost.label }), 'info');
  }, [businesses, chosen, t]);
  if (businesses && chosen) {
    // Whoever isn't in the team any more comes to another business, which has none of the products of this one.
    const isMeant = organizationId === undefined || organizationId === chosenId;
    return (
      <BusinessOwnerTools
        key={chosen.organizationId}
        chosen={chosen}
        businesses={businesses}
        section={isMeant ? section : undefined}
        itemId={isMeant ? itemId : undefined}
        isUnsaved={isUnsaved}
        onUnsaved={setUnsaved}
        knowsWhy={knowsWhy}
      >
        <TeamInvitations invitations={invitations} />
      </BusinessOwnerTools>
    );
  }
  return (
    <Page ref={takeLostFocus} tabIndex={-1} label={t('title')} aria-busy={!businesses && !error}>
      <WithoutBusiness />
    </Page>
  );
}

/** The way into a team, or to a business of one's own. */
function WithoutBusiness() {
  const { t } = useTranslation('businessOwner');
  const own = useShell().use(ownBusinesses);
  const known = useStoreValue(own);
  const { invitations, error } = known;
  if (invitations.length > 0) {
    return (
      <div className="business-owner-body">
        <TeamInvitations invitations={invitations} />
      </div>
    );
  }
  if (hasNoBusiness(known)) {
    return (
      <EmptyRoom
        scene="door"
        title={t('none.title')}
        verb={t('none.apply')}
        onAct={() => void openOutside(accountCenterLinks.businessApply)}
      />
    );
  }
  return error ? <ErrorRetryCard onRetry={() => void own.look()} /> : <Skeleton rows={6} />;
}
