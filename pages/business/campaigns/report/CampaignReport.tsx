/*
 * Shows one campaign in full: its status with the buttons for it, what operators say, what is
 * still missing, its numbers, and its terms beside a preview. Each action runs through act, which
 * locks the header buttons, tells the parent that work is pending, sends the request and hands the
 * outcome up. The campaign itself is never changed here: a success passes the one from the answer
 * to onChanged, a refusal ends in a toast and onRefused, and the parent decides what to show next.
 */
import { useState } from 'react';
import { keepRequestId } from '#core/backend/keepRequestId.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import type { OwnerSectionProps } from '../../owner/ownerSections.ts';
import {
  type AdCampaign,
  type CampaignAction,
  isEditable,
  listActions,
  type Planning,
  type WizardPlace,
} from '../campaign.ts';
import {
  campaignText,
  explainCampaignRefusal,
  writeBudget,
  writeDays,
  writePlacements,
  writeWholeBudget,
} from '../campaignText.ts';
import { describeAudience } from '../describeAudience.ts';
import { CampaignPreview } from '../parts/CampaignPreview.tsx';
import { CampaignStatusChip } from '../parts/CampaignStatusChip.tsx';
import { campaignService } from '../parts/campaignService.ts';
import { CampaignAttribution } from './CampaignAttribution.tsx';
import { CampaignNumbers } from './CampaignNumbers.tsx';
import { MissingParts } from './MissingParts.tsx';
import { writeStanding } from './writeStanding.ts';

interface CampaignReportProps extends Pick<OwnerSectionProps, 'business' | 'role' | 'onWork'> {
  campaign: AdCampaign;
  planning: Planning;
  /**
   * Without it the header has no buttons, and MissingParts gets no way to edit or duplicate.
   */
  mayPlan: boolean;
  /**
   * The edit button calls it without a place, while MissingParts names the step to open and, for a
   * fault, the fault as well.
   */
  onEdit(at?: WizardPlace): void;
  onChanged(campaign: AdCampaign): void;
  /** It may not be any more what the person sees. */
  onRefused(): void;
  onClose(): void;
}

/** One campaign: how far it is, how it goes, and what can be done with it. */
export function CampaignReport({
  business,
  role,
  campaign,
  planning,
  mayPlan,
  onWork,
  onEdit,
  onChanged,
  onRefused,
  onClose,
}: CampaignReportProps) {
  const { t, locale } = campaignText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { organizationId } = business;
  const { id, name, status } = campaign;
  // Passed as an initializer, keepRequestId runs once and its result stays the same over all
  // renders, so whatever it keeps between two tries isn't lost. The key joins action and id, which
  // keeps pausing a campaign apart from archiving it.
  const [attempt] = useState(keepRequestId);
  // The action under way, undefined while idle. It marks its own button as busy and disables the
  // header's other buttons too.
  const [running, setRunning] = useState<CampaignAction>();
  // Pictures belong to the business, not to one campaign, hence the key. Only the preview waits
  // for them.
  const pictures = useLoaded(organizationId, () => campaignService.media(organizationId));
  const standing = writeStanding(campaign, locale);
  // It has two places: right under the header for other statuses, but for an approved campaign
  // only as the otherwise of MissingParts. Good news is therefore not shown while something is
  // still missing.
  const notice = standing && <Notice tone={standing.tone}>{standing.text}</Notice>;
  // Numbers and attribution are requested only in these statuses, as their components load as soon
  // as they are rendered.
  const wasShown = ['approved', 'paused', 'archived'].includes(status);

  async function act(action: CampaignAction) {
    // These two wait for a yes before anything is locked or sent, so a no leaves everything as it
    // was. The other actions start at once.
    if (action === 'pause' || action === 'archive') {
      const question = { title: `${t(`action.${action}`)}: ${name}`, body: t(`ask.${action}`) };
      const isSure = await askToConfirm(shell, { ...question, verb: t(`action.${action}`), tone: 'danger' });
      if (!isSure) return;
    }
    setRunning(action);
    onWork({ pending: true });
    const answer = await attempt(`${action} ${id}`, requestId =>
      campaignService.act(organizationId, id, action, requestId),
    );
    // Comes before the answer is looked at, so that success and refusal both end the pending work
    // before the parent hears of the outcome.
    onWork({ pending: false });
    setRunning(undefined);
    // This holds for duplicate too: the parent gets the campaign the service answered with, not
    // the one shown here.
    if (answer.ok) return onChanged(answer.data);
    pushToast(explainCampaignRefusal(answer.error, planning, locale), 'error');
    onRefused();
  }
  return (
    <div ref={takeLostFocus} tabIndex={-1} className="business-campaign">
      <Button kind="quiet" icon="arrowLeft" onClick={onClose}>
        {t('all')}
      </Button>
      <header>
        <h2 dir="auto">{name}</h2>
        <CampaignStatusChip status={status} />
        {mayPlan && (
          <div>
            {isEditable(campaign) && (
              <Button kind="primary" icon="edit" disabled={running !== undefined} onClick={() => onEdit()}>
                {tCommon('action.edit')}
              </Button>
            )}
            {listActions(campaign).map(action => (
              <Button
                key={action}
                busy={running === action}
                disabled={running !== undefined}
                onClick={() => void act(action)}
              >
                {t(`action.${action}`)}
              </Button>
            ))}
          </div>
        )}
      </header>
      {status !== 'approved' && notice}
      {status !== 'paused' && status !== 'archived' && (
        <MissingParts
          organizationId={organizationId}
          role={role}
          campaign={campaign}
          planning={planning}
          onEdit={mayPlan ? onEdit : undefined}
          onDuplicate={mayPlan ? () => void act('duplicate') : undefined}
          otherwise={status === 'approved' && notice}
        />
      )}
      {wasShown && <CampaignNumbers organizationId={organizationId} campaign={campaign} />}
      {wasShown && <CampaignAttribution campaignId={id} />}
      <div className="business-campaign-columns">
        <KeyValue
          rows={[
            { label: t('objective'), value: t(`objective.${campaign.objective}`) },
            { label: t('placement'), value: writePlacements(campaign, locale) },
            { label: t('list.days'), value: writeDays(campaign, locale) },
            { label: t('list.budget'), value: writeBudget(campaign, campaign.currency, locale) },
            { label: t('budget.whole'), value: writeWholeBudget(campaign, locale) },
            { label: t('step.audience'), value: describeAudience(campaign.audience, locale) },
            { label: t('creative.destination'), value: campaign.creative.destinationUrl || '—' },
          ]}
        />
        <WhenLoaded loaded={pictures}>
          {found => <CampaignPreview advertiser={business.displayName} creative={campaign.creative} pictures={found} />}
        </WhenLoaded>
      </div>
    </div>
  );
}
