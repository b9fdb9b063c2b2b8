/*
 * Joins two sources into one list of steps: the obstacles the service reports, and what can be
 * told here from the campaign's own fields and days. A step has a label and, where the person can
 * act, a way to mend it. With no steps left, the list gives way to otherwise if the service calls
 * the campaign ready, and to a warning if it doesn't.
 */
import type { ReactNode } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { type Step, StepList } from '../../owner/StepList.tsx';
import type { TeamRole } from '../../owner/teamRoles.ts';
import { useSectionWays } from '../../owner/useSectionWays.ts';
import {
  type AdCampaign,
  type CampaignObstacle,
  isEditable,
  listCampaignFaults,
  type Planning,
  type WizardPlace,
} from '../campaign.ts';
import { campaignText, writeFault } from '../campaignText.ts';
import { campaignService } from '../parts/campaignService.ts';

interface MissingPartsProps {
  organizationId: string;
  role: TeamRole | undefined;
  campaign: AdCampaign;
  planning: Planning;
  /** Undefined for those who only look. */
  onEdit: ((at: WizardPlace) => void) | undefined;
  onDuplicate: (() => void) | undefined;
  /** What stands here when nothing is missing. */
  otherwise: ReactNode;
}

/** What a campaign still needs before people can see it, each with the way to where that is done. */
export function MissingParts(props: MissingPartsProps) {
  const { organizationId, role, campaign, planning, onEdit, onDuplicate, otherwise } = props;
  const { t, locale } = campaignText.useTexts();
  const wayTo = useSectionWays(organizationId, role);
  const { id, updatedAt, endDate } = campaign;
  const readiness = useLoaded(`${id} ${updatedAt}`, () => campaignService.findReadiness(id));
  // Needs both an editable campaign and somebody who may edit. Otherwise the steps below keep
  // their label but lose their way.
  const edit = isEditable(campaign) ? onEdit : undefined;

  /** What operators have approved can't be changed any more, but a copy can. */
  const mend = edit ? () => edit({ step: 'creative' }) : onDuplicate;
  // The Record type makes the compiler demand an entry for every CampaignObstacle, so a new one
  // can't be forgotten here.
  const ways: Record<CampaignObstacle, Step['go']> = {
    ADVERTISER_NOT_PUBLIC: wayTo('presentation'),
    CREATIVE_REQUIRED: mend,
    CREATIVE_NOT_APPROVED: mend,
    MEDIA_NOT_SAFE: mend,
    STREAM_ENDED: mend,
  };
  const listOwn = (): Step[] => {
    if (!isEditable(campaign)) {
      // Only the days are checked once editing is over. A campaign that ends before the earliest
      // possible start needs a copy, while one that ends on startDateMin itself still passes.
      return endDate < planning.startDateMin ? [{ key: 'days', label: t('missing.days'), go: onDuplicate }] : [];
    }
    // Submitting is always the last step here, so an editable campaign never reaches otherwise or
    // the warning.
    return [
      ...listCampaignFaults(campaign, planning).map(({ step, fault }) => ({
        key: fault,
        label: writeFault(fault, planning, locale),
        go: edit && (() => edit({ step, fault })),
      })),
      { key: 'submit', label: t('missing.submit'), go: edit && (() => edit({ step: 'review' })) },
    ];
  };
  return (
    <WhenLoaded loaded={readiness}>
      {({ obstacles, isReady }) => {
        // Obstacles come first: two of them and one fault in an editable campaign make four steps,
        // with submitting at the end.
        const steps = [...obstacles.map(key => ({ key, label: t(`missing.${key}`), go: ways[key] })), ...listOwn()];
        if (!steps.length) return isReady ? otherwise : <Notice tone="warning">{t('missing.unknown')}</Notice>;
        return (
          <section aria-label={t('missing')}>
            <GroupHeading count={steps.length}>{t('missing')}</GroupHeading>
            <StepList steps={steps} />
          </section>
        );
      }}
    </WhenLoaded>
  );
}
