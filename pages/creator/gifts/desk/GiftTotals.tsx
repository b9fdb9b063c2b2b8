import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { Progress } from '#ui/data/Progress.tsx';
import { writeMoney } from '../../revenue/revenueStatement.ts';
import type { SessionGiftView } from '../giftRecords.ts';
import { KivoCoin } from '../KivoCoin.tsx';
import { formatKivoAmount, giftTier, nextChainStep } from '../kivoGifts.ts';
import { receivedGiftsText } from '../receivedGiftsText.ts';

/** What the whole stream was given, and how far it is to its next level. */
export function GiftTotals({ received }: { received: SessionGiftView }) {
  const { t, locale } = receivedGiftsText.useTexts();
  const { headerKivo, headerAccrualMinor: minor, currency, supporterCount, largestKivo, chain } = received;
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  const newcomers = received.gifts.filter(({ firstGift }) => firstGift).length;
  const target = nextChainStep(chain.totalKivo);
  const progress = t('progress', { now: format(Math.min(chain.totalKivo, target)), target: format(target) });
  return (
    <section className="creator-gift-totals" data-creator-kivo="chain" aria-label={t('received')}>
      <p>
        <KivoCoin tier={giftTier(headerKivo)} size={32} />
        <strong>{formatKivoAmount(headerKivo, locale)}</strong>
      </p>
      <dl>
        <dt>{t('forYou')}</dt>
        <dd>{writeMoney({ currency, minor }, locale)}</dd>
        <dt>{t('people')}</dt>
        <dd>{format(supporterCount)}</dd>
        {newcomers > 0 && (
          <>
            <dt>{t('people.new')}</dt>
            <dd>{format(newcomers)}</dd>
          </>
        )}
        {largestKivo > 0 && (
          <>
            <dt>{t('largest')}</dt>
            <dd>{formatKivoAmount(largestKivo, locale)}</dd>
          </>
        )}
        <dt>{t('level', { level: chain.level })}</dt>
        <dd>{progress}</dd>
      </dl>
      <Progress value={Math.min(chain.totalKivo, target)} max={target} label={progress} />
    </section>
  );
}
