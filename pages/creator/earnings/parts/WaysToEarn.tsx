import { useLoaded } from '#core/loading/useLoaded.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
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
import { contentUses, type Earnings } from '../earningRecords.ts';
import { earningsService } from '../earningsService.ts';
import { earningsText } from '../earningsText.ts';

/** One line for each thing that a creator earns with, or will. */
export function WaysToEarn({ earnings, creatorId }: { earnings: Earnings; creatorId: string }) {
  const { t, locale } = earningsText.useTexts();
  const { navigation, overlays } = useShell();
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  const { subscriptions, rights } = earnings;
  const others = useLoaded(creatorId, () => earningsService.readOtherWays(creatorId));
  const open = (section: 'gifts' | 'subscriptions') => (
    <Button size="s" onClick={() => void navigation.open({ view: 'creatorStudio', section })}>
      {t('open')}
    </Button>
  );
  const later = <small>{t('later')}</small>;
  const share = new Intl.NumberFormat(getUiLanguageTag(locale), { style: 'percent' }).format(creatorShare / 10_000);
  const subscribers = format(subscriptions?.activeSubscriberCount ?? 0);
  const granted = contentUses.filter(use => rights?.[use] === 'GRANTED').length;
  return (
    <section aria-label={t('ways')}>
      <GroupHeading>{t('ways')}</GroupHeading>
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
            hint={`${t('subscriptions.count', { count: subscribers })} · ${t('subscriptions.share', { share })}`}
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
                  control={fans.supportState === 'FAN_FUNDING_ENABLED' ? <small>{t('now')}</small> : later}
                />
              )}
              {links && (
                <SettingRow
                  icon="link"
                  label={t('links')}
                  hint={
                    links.activeLinks > 0 &&
                    t('links.count', { links: format(links.activeLinks), visits: format(links.touchCount) })
                  }
                  control={links.activeLinks > 0 ? null : later}
                />
              )}
              {ads && ads.touchCount > 0 && (
                <SettingRow
                  icon="megaphone"
                  label={t('ads')}
                  hint={t('ads.count', { visits: format(ads.touchCount), sales: format(ads.conversionCount) })}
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
