import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { giftService } from './giftService.ts';
import { formatKivoAmount } from './kivoGifts.ts';
import { receivedGiftsText } from './receivedGiftsText.ts';
import { useReceivedGifts } from './useReceivedGifts.ts';

/** What a stream that is over was given. Nothing for one without gifts. */
export function CreatorGiftStreamSummary({ sessionId }: { sessionId: string }) {
  const { t, locale } = receivedGiftsText.useTexts();
  const gifts = useReceivedGifts(sessionId);
  if (gifts.state !== 'there' || !gifts.data.giftCount) return null;
  const { headerKivo, headerAccrualMinor: minor, currency, supporterCount, giftCount, chain, gifts: all } = gifts.data;
  const count = (value: number) => writeNumber(value, locale);

  async function thankAll() {
    const answer = await giftService.thankSessionGifts(sessionId);
    if (answer.ok) gifts.reload();
    else pushFailure(answer.error);
  }
  return (
    <section aria-label={t('title')} data-creator-kivo="stream-end">
      <Stats
        rows={[
          { label: t('received'), value: formatKivoAmount(headerKivo, locale) },
          { label: t('forYou'), value: writeMoney({ currency, minor }, locale) },
          { label: t('people'), value: count(supporterCount) },
          { label: t('count'), value: count(giftCount) },
          { label: t('reachedLevel'), value: count(chain.level) },
        ]}
      />
      {all.some(({ thanked }) => !thanked) && (
        <Button icon="heart" onClick={thankAll}>
          {t('thankAll')}
        </Button>
      )}
    </section>
  );
}
