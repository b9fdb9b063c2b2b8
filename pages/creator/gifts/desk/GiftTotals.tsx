import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { Progress } from '#ui/data/Progress.tsx';
import type { SessionGiftView } from '../giftRecords.ts';
import { KivoCoin } from '../KivoCoin.tsx';
import { formatKivoAmount, giftTier, nextChainStep } from '../kivoGifts.ts';
import { receivedGiftsText } from '../receivedGiftsText.ts';

/** What the whole stream was given, and how far it is to its next level. */
export function GiftTotals({ received }: { received: SessionGiftView }) {
  const { t, locale } = receivedGiftsText.useTexts();
  const { headerKivo, headerAccrualMinor: minor, currency, supporterCount, largestKivo, chain } = received;
  const newcomers = received.gifts.filter(({ firstGift }) => firstGift).length;
  const target = nextChainStep(chain.totalKivo);
  const progress = t('progress', {
    now: writeNumber(Math.min(chain.totalKivo, target), locale),
    target: writeNumber(target, locale),
  });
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
        <dd>{writeNumber(supporterCount, locale)}</dd>
        {newcomers > 0 && (
          <>
            <dt>{t('people.new')}</dt>
            <dd>{writeNumber(newcomers, locale)}</dd>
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
