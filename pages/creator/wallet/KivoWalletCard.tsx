import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { KivoCoin } from '../gifts/KivoCoin.tsx';
import { giftTier } from '../gifts/kivoGifts.ts';
import { readKivoWallet } from './kivoWallet.ts';
import './KivoWalletCard.css';

/** The balance, and where it came from. Nothing can be bought here. */
export function KivoWalletCard() {
  const { t, locale } = useTranslation('gifts');
  const { t: tWindow } = useTranslation('navigation');
  const { userId, navigation } = useShell();
  const wallet = useLoaded(userId, readKivoWallet);
  const coins = (kivo: number, shown: number) => (
    <span className="creator-coins">
      <KivoCoin tier={giftTier(shown)} size={20} />
      {writeNumber(kivo, locale)}
    </span>
  );
  return (
    <section id="settings-subscriptions">
      <h3>{t('wallet.title')}</h3>
      <p>{t('about')}</p>
      <WhenLoaded loaded={wallet} skeleton={<Skeleton rows={2} />}>
        {({ locked, purchased, bonus, bonusEndsAt }) =>
          locked ? (
            <Notice
              tone="warning"
              icon="lock"
              action={{
                label: tWindow('nav.helpSupport.label'),
                onSelect: () => void navigation.open({ view: 'support', topic: 'report-problem' }),
              }}
            >
              <b>{t('wallet.locked')}</b> {t('refusal.WALLET_LOCKED')}
            </Notice>
          ) : (
            <>
              <p className="creator-balance">
                {writeNumber(purchased + bonus, locale)} <small>Kivo</small>
              </p>
              {purchased + bonus === 0 && <p>{t('wallet.empty')}</p>}
              <SettingRow
                label={t('wallet.purchased')}
                hint={t('wallet.purchasedPolicy')}
                control={coins(purchased, Math.max(purchased, 1))}
              />
              <SettingRow
                label={t('wallet.bonus')}
                hint={[
                  bonusEndsAt && t('wallet.bonusExpiry', { date: dateTimeService.formatEventStart(bonusEndsAt) }),
                  t('wallet.bonusNote'),
                ]
                  .filter(Boolean)
                  .join(' · ')}
                control={coins(bonus, 1)}
              />
              <p>{t('wallet.buyClosed')}</p>
            </>
          )
        }
      </WhenLoaded>
    </section>
  );
}
