import { useLoaded } from '#core/loading/useLoaded.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { campaignText } from '../campaignText.ts';
import { campaignService } from '../parts/campaignService.ts';

/** Tells a business that the service looks at it, or has closed its campaigns. Otherwise there is nothing to tell. */
export function AccountStanding({ organizationId }: { organizationId: string }) {
  const { t } = campaignText.useTexts();
  const loaded = useLoaded(organizationId, () => campaignService.getBusinessFraudRiskState(organizationId));
  const standing = loaded.state === 'there' ? loaded.data : 'clear';
  if (standing === 'clear') return null;
  return <Notice tone={standing === 'blocked' ? 'danger' : 'warning'}>{t(`standing.${standing}`)}</Notice>;
}
