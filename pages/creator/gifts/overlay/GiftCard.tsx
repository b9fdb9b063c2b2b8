import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { GiftLook, ShownGift } from '../giftRecords.ts';
import { KivoCoin } from '../KivoCoin.tsx';
import './GiftCard.css';

interface GiftCardProps {
  gift: Pick<ShownGift, 'publicSender' | 'amountKivo' | 'tier' | 'message'>;
  look: Pick<GiftLook, 'theme' | 'size'>;
}

const coins = { small: 24, medium: 36, large: 56 };

/** One large gift, as it stands on the picture of a stream. */
export function GiftCard({ gift: { publicSender, amountKivo, tier, message }, look }: GiftCardProps) {
  const { t, locale } = useTranslation('gifts');
  const name = publicSender ?? t('shown.somebody');
  return (
    <div className="creator-gift-card" data-look={look.theme} data-size={look.size}>
      <KivoCoin tier={tier} size={coins[look.size]} />
      <p>
        <strong>
          {amountKivo === null
            ? t('shown.givesSomething', { name })
            : t('shown.gives', { name, count: writeNumber(amountKivo, locale) })}
        </strong>
        {message && <small>{message}</small>}
      </p>
    </div>
  );
}
