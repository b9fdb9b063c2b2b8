import { useEffect, useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { OwnerSectionProps } from '../owner/ownerSections.ts';
import { CampaignList } from './CampaignList.tsx';
import type { Campaign, WizardPlace } from './campaign.ts';
import { campaignService } from './campaignService.ts';
import { CampaignReport } from './report/CampaignReport.tsx';
import { CampaignWizard } from './wizard/CampaignWizard.tsx';
import './CampaignsSection.css';

/** In milliseconds: operators decide on another computer. */
const pause = 30_000;

/** The ads of a business: what is planned, what is being looked at, and how each has gone. */
export function CampaignsSection({
  business,
  role,
  mayChange,
  onWork,
}: Pick<OwnerSectionProps, 'business' | 'role' | 'mayChange' | 'onWork'>) {
  const { organizationId } = business;
  const loaded = useLoaded(organizationId, () => campaignService.list(organizationId));
  const { reload, update } = loaded;
  const [openId, setOpenId] = useState<string>();
  /** With no campaign it is a new one. */
  const [written, setWritten] = useState<{ campaign: Campaign | null; at?: WizardPlace | undefined }>();
  useEffect(() => lookRegularly(reload, pause), [reload]);

  function show(changed: Campaign) {
    update(all => ({ ...all, campaigns: [changed, ...all.campaigns.filter(({ id }) => id !== changed.id)] }));
    setWritten(undefined);
    setOpenId(changed.id);
  }
  return (
    <WhenLoaded loaded={loaded} skeleton={<Skeleton rows={5} />}>
      {all => {
        const mayPlan = mayChange && all.capabilities.canWrite;
        const open = all.campaigns.find(({ id }) => id === openId);
        if (written) {
          return (
            <CampaignWizard
              business={business}
              all={all}
              onWork={onWork}
              {...written}
              onSaved={show}
              onClose={() => {
                setWritten(undefined);
                // It may have been saved, and only not handed in.
                reload();
              }}
            />
          );
        }
        if (!open) {
          return (
            <CampaignList
              {...all}
              onOpen={setOpenId}
              onNew={mayPlan ? () => setWritten({ campaign: null }) : undefined}
            />
          );
        }
        return (
          <CampaignReport
            key={open.id}
            business={business}
            role={role}
            mayPlan={mayPlan}
            onWork={onWork}
            campaign={open}
            planning={all.planning}
            onEdit={at => setWritten({ campaign: open, at })}
            onChanged={show}
            onClose={() => setOpenId(undefined)}
          />
        );
      }}
    </WhenLoaded>
  );
}
