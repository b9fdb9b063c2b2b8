import { Fragment } from 'react';
import { campaignText } from '#business/campaigns/campaignText.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { creatorMinorOfKivo } from '../../gifts/kivoGifts.ts';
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
  const share = writePercent(creatorShare / 10_000, locale);
  const count = subscriptions?.activeSubscriberCount;
  const subscribers = count ? t('subscriptions.count', { count: writeNumber(count, locale) }) : t('subscriptions.none');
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
                <SettingRow icon="link" label={t('links')} hint={<AffiliateSummary of={links} />} control={null} />
              )}
              {ads && (ads.trustLevel !== 'UNATTRIBUTED' || ads.touchCount + ads.conversionCount > 0) && (
                <SettingRow
                  icon="megaphone"
                  label={t('ads')}
                  hint={
                    <>
                      {t('ads.count', {
                        visits: writeNumber(ads.touchCount, locale),
                        sales: writeNumber(ads.conversionCount, locale),
                      })}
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

/** What has become of visitors who came by the person's links, and that nothing is paid for it yet. */
function AffiliateSummary({ of: links }: { of: ReturnType<typeof affiliate> }) {
  const { t, locale } = earningsText.useTexts();
  const isEmpty = Object.values(links).every(count => count === 0);
  const lines = [
    t('links.count', { links: writeNumber(links.activeLinks, locale), visits: writeNumber(links.touchCount, locale) }),
    t('links.sales', {
      candidates: writeNumber(links.conversionCandidateCount, locale),
      qualified: writeNumber(links.qualifiedCount, locale),
    }),
    t('links.blocked', { count: writeNumber(links.blockedCount + links.selfReferralCount, locale) }),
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
