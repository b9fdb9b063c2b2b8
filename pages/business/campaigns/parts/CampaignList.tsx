import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { DataTable } from '#ui/data/DataTable.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { campaignText, writeDays, writePlacements } from '../campaignText.ts';
import { AccountStanding } from '../report/AccountStanding.tsx';
import { CampaignTotals } from '../report/CampaignTotals.tsx';
import { CampaignStatusChip } from './CampaignStatusChip.tsx';
import type { AdCampaignListReply } from './campaignService.ts';

interface CampaignListProps extends Pick<AdCampaignListReply, 'campaigns'> {
  organizationId: string;
  onOpen(campaignId: string): void;
  /** Undefined for those who only look. */
  onNew: (() => void) | undefined;
}

export function CampaignList({ organizationId, campaigns, onOpen, onNew }: CampaignListProps) {
  const { t, locale } = campaignText.useTexts();
  const { t: tOwner } = useTranslation('businessOwner');
  if (!campaigns.length) {
    return (
      <EmptyRoom
        scene="letterbox"
        title={t('empty.title')}
        text={t('empty.text')}
        kind="primary"
        verb={t('action.new')}
        onAct={onNew}
      />
    );
  }
  return (
    <div ref={takeLostFocus} tabIndex={-1} className="business-campaigns">
      <Notice>{t('closed')}</Notice>
      <AccountStanding organizationId={organizationId} />
      <CampaignTotals organizationId={organizationId} />
      {onNew && (
        <header>
          <Button kind="primary" icon="plus" onClick={onNew}>
            {t('action.new')}
          </Button>
        </header>
      )}
      <DataTable
        label={tOwner('campaigns.title')}
        columns={[
          { key: 'name', label: t('list.campaign'), render: ({ name }) => <bdi>{name}</bdi> },
          { key: 'status', label: t('list.status'), render: ({ status }) => <CampaignStatusChip status={status} /> },
          {
            key: 'placement',
            label: t('placement'),
            priority: 3,
            render: one => writePlacements(one, locale),
          },
          { key: 'days', label: t('list.days'), priority: 2, render: one => writeDays(one, locale) },
          {
            key: 'budget',
            label: t('list.budget'),
            align: 'end',
            priority: 3,
            render: ({ plannedNetMinor: net, currency }) =>
              net === null ? '—' : createMoneyFormat(currency, locale).write(net),
          },
          {
            key: 'updated',
            label: t('list.updated'),
            align: 'end',
            priority: 3,
            render: ({ updatedAt }) => dateTimeService.formatCompactDateTime(updatedAt),
          },
        ]}
        rows={campaigns}
        onOpen={({ id }) => onOpen(id)}
      />
    </div>
  );
}
