import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { OwnerSectionProps } from '../owner/ownerSections.ts';
import { CampaignStatus } from './CampaignStatus.tsx';
import { campaignService } from './campaignService.ts';
import { campaignText } from './campaignText.ts';
import './CampaignsOverview.css';

const most = 3;

/** The latest ads of a business. Nothing as long as it has planned none. */
export function CampaignsOverview({ business: { organizationId } }: Pick<OwnerSectionProps, 'business'>) {
  const { t } = campaignText.useTexts();
  const { t: tOwner } = useTranslation('businessOwner');
  const { navigation } = useShell();
  const loaded = useLoaded(organizationId, () => campaignService.list(organizationId));
  return (
    <WhenLoaded loaded={loaded} skeleton={<Skeleton rows={most} />}>
      {({ campaigns }) => {
        if (!campaigns.length) return null;
        return (
          <section className="business-campaigns-overview" aria-label={tOwner('campaigns.title')}>
            <GroupHeading
              action={
                <Button
                  kind="quiet"
                  size="s"
                  onClick={() => void navigation.open({ view: 'businessOwner', organizationId, section: 'campaigns' })}
                >
                  {t('all')}
                </Button>
              }
            >
              {tOwner('campaigns.title')}
            </GroupHeading>
            <KeyValue
              rows={campaigns.slice(0, most).map(({ name, status }) => ({
                label: name,
                value: <CampaignStatus status={status} />,
              }))}
            />
          </section>
        );
      }}
    </WhenLoaded>
  );
}
