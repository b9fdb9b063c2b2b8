import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { OwnerSectionProps } from '../../owner/ownerSections.ts';
import { campaignText } from '../campaignText.ts';
import { countCampaignVisit } from '../parts/countCampaignVisit.ts';
import { type SponsoredStream, sponsoringService } from './sponsoringService.ts';

/** Streams about the business for which it has asked creators. Nothing is there while it has asked nobody. */
export function SponsoredStreams({
  business: { organizationId },
  itemId,
}: Pick<OwnerSectionProps, 'business' | 'itemId'>) {
  const { t } = campaignText.useTexts();
  const summary = useLoaded(organizationId, () => sponsoringService.getBusinessCampaignSummary(organizationId));
  const listed = summary.state === 'there' ? summary.data.agreementIds : [];
  // Not every backend lists them. A link may name one all the same.
  const ids = [...new Set([...(itemId ? [itemId] : []), ...listed])];
  const isShown = ids.length > 0;
  useEffect(() => {
    if (isShown) countCampaignVisit();
  }, [isShown]);
  if (!isShown) return null;
  return (
    <section aria-label={t('sponsored')}>
      <GroupHeading hint={t('sponsored.hint')}>{t('sponsored')}</GroupHeading>
      {ids.map(id => (
        <Agreement key={id} id={id} />
      ))}
    </section>
  );
}

function Agreement({ id }: { id: string }) {
  const { t } = campaignText.useTexts();
  const loaded = useLoaded(id, () => sponsoringService.getSponsoredLiveReadiness(id));
  return (
    <WhenLoaded loaded={loaded} skeleton={<Skeleton rows={1} />}>
      {stream => {
        const standing = standingOf(stream);
        return (
          <ListRow
            title={<bdi>{stream.subject || t('sponsored.stream')}</bdi>}
            detail={standing && t(`sponsored.${standing}`)}
          />
        );
      }}
    </WhenLoaded>
  );
}

/** Nothing where nobody can tell: the backend may have a word of its own for what was declined or withdrawn. */
function standingOf({ agreementStatus: status, reasons, disclosure }: SponsoredStream) {
  if (status === 'DECLINED') return 'declined';
  if (status === 'CREATOR_REVIEW' || reasons.includes('CREATOR_ACCEPTANCE_REQUIRED')) return 'asked';
  if (reasons.includes('DISCLOSURE_REQUIRED')) return 'accepted';
  return disclosure?.label ? 'agreed' : undefined;
}
