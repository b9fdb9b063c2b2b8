import { Fragment } from 'react';
import { campaignText } from '#business/campaigns/campaignText.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { creatorMinorOfKivo } from '../../gifts/kivoGifts.ts';
import { writeMoney } from '../../revenue/revenueStatement.ts';
import { creatorShare } from '../../subscriptions/subscriptionPrices.ts';
import { type affiliate, contentUses, type Earnings } from '../earningRecords.ts';
import { earningsService } from '../earningsService.ts';
import { earningsText } from '../earningsText.ts';

/** One line for each thing that a creator earns with, or will. */
export function WaysToEarn({ earnings, creatorId }: { earnings: Earnings; creatorId: string }) {
  const { t, locale } = earningsText.useTexts();
  const { t: tCreator } = useTranslation('publisher');
  const { t: tCampaign } = campaignText.useTexts();
  const { navigation, overlays } = useShell();
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  const { subscriptions, rights, monetizationGates: gates } = earnings;
  const others = useLoaded(creatorId, () => earningsService.readOtherWays(creatorId));
  const open = (section: 'gifts' | 'subscriptions') => (
    <Button size="s" onClick={() => void navigation.open({ view: 'creatorStudio', section })}>
      {t('open')}
    </Button>
  );
  const closed = [
    gates?.paidLiveEnabled === false && t('paidLive'),
    gates?.businessAdsEnabled === false && tCreator('refusal.ADS_DISABLED'),
  ];
  const share = new Intl.NumberFormat(getUiLanguageTag(locale), { style: 'percent' }).format(creatorShare / 10_000);
  const count = subscriptions?.activeSubscriberCount;
  const subscribers = count ? t('subscriptions.count', { count: format(count) }) : t('subscriptions.none');
  const granted = contentUses.filter(use => rights?.[use] === 'GRANTED').length;
  return (
    <section aria-label={t('ways')}>
      <GroupHeading hint={closed.filter(Boolean).join(' ')}>{t('ways')}</GroupHeading>
      <div>
        <SettingRow
          icon="gift"
          label={t('gifts')}
          hint={t('gifts.worth', { amount: writeMoney({ currency: 'TRY', minor: creatorMinorOfKivo }, locale) })}
          control={open('gifts')}
        />
        {subscriptions && (
          <SettingRow
            icon="users"
            label={t('subscriptions')}
            hint={`${subscribers}${count ? ' ·' : ''} ${t('subscriptions.share', { share })}`}
            control={open('subscriptions')}
          />
        )}
        <WhenLoaded loaded={others} skeleton={<Skeleton rows={2} />}>
          {({ fans, links, ads, isHeld }) => (
            <>
              {isHeld && <Notice tone="warning">{t('policyDenied')}</Notice>}
              {fans && (
                <SettingRow
                  icon="heart"
                  label={t('fans')}
                  hint={t('fans.closed')}
                  control={fans.supportState === 'FAN_FUNDING_ENABLED' && <small>{t('now')}</small>}
                />
              )}
              {links && (
                <SettingRow
                  icon="link"
                  label={t('links')}
                  hint={<AffiliateSummary of={links} format={format} />}
                  control={null}
                />
              )}
              {ads && (ads.trustLevel !== 'UNATTRIBUTED' || ads.touchCount + ads.conversionCount > 0) && (
                <SettingRow
                  icon="megaphone"
                  label={t('ads')}
                  hint={
                    <>
                      {t('ads.count', { visits: format(ads.touchCount), sales: format(ads.conversionCount) })}
                      <br />
                      {joinLabel(tCampaign('attribution.trust'), tCampaign(`attribution.${ads.trustLevel}`), locale)}
                    </>
                  }
                  control={null}
                />
              )}
            </>
          )}
        </WhenLoaded>
        {rights && (
          <SettingRow
            icon="shieldCheck"
            label={t('rights')}
            hint={t('rights.count', { granted, all: contentUses.length })}
            control={
              <Button size="s" onClick={() => overlays.openSettings('Legal')}>
                {t('rights.choose')}
              </Button>
            }
          />
        )}
      </div>
    </section>
  );
}

interface AffiliateSummaryProps {
  of: ReturnType<typeof affiliate>;
  format(count: number): string;
}

/** What has become of visitors who came by the person's links, and that nothing is paid for it yet. */
function AffiliateSummary({ of: links, format }: AffiliateSummaryProps) {
  const { t } = earningsText.useTexts();
  const isEmpty = Object.values(links).every(count => count === 0);
  const lines = [
    t('links.count', { links: format(links.activeLinks), visits: format(links.touchCount) }),
    t('links.sales', {
      candidates: format(links.conversionCandidateCount),
      qualified: format(links.qualifiedCount),
    }),
    t('links.blocked', { count: format(links.blockedCount + links.selfReferralCount) }),
  ];
  return (
    <>
      {!isEmpty &&
        lines.map(line => (
          <Fragment key={line}>
            {line}
            <br />
          </Fragment>
        ))}
      {t(isEmpty ? 'later' : 'links.closed')}
    </>
  );
}
