import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import type { SessionGiftView } from './giftRecords.ts';
import { KivoCoin } from './KivoCoin.tsx';
import { formatKivoAmount, giftTier } from './kivoGifts.ts';
import { receivedGiftsText } from './receivedGiftsText.ts';

/** What a stream has been given so far, in a few letters. Nothing before the first gift. */
export function CreatorGiftHeaderChip({ received }: { received: SessionGiftView }) {
  const { t, locale } = receivedGiftsText.useTexts();
  const { headerKivo, headerAccrualMinor: minor, currency } = received;
  if (!headerKivo) return null;
  return (
    <Tag size="m" data-creator-kivo="header" title={t('received')}>
      <KivoCoin tier={giftTier(headerKivo)} size={16} />
      {formatKivoAmount(headerKivo, locale)} · {writeMoney({ currency, minor }, locale)}
    </Tag>
  );
}
