import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import type { GiftRowView } from '../giftRecords.ts';
import { giftService } from '../giftService.ts';
import { KivoCoin } from '../KivoCoin.tsx';
import { formatKivoAmount } from '../kivoGifts.ts';
import { receivedGiftsText } from '../receivedGiftsText.ts';
import { isLarge } from './isLarge.ts';
import { pushRefusal } from './pushRefusal.ts';

interface GiftRowProps {
  gift: GiftRowView;
  /** After each answer, also a refused one. */
  onChange(): void;
}

/** One gift, with what its creator can do about it. */
export function GiftRow({ gift, onChange }: GiftRowProps) {
  const { t, locale } = receivedGiftsText.useTexts();
  const { t: tGifts } = useTranslation('gifts');
  const { amountKivo, publicSender, message, thanked, pinned, firstGift } = gift;
  const { giftId } = gift;
  const settle = async (answer: Promise<ServiceResult>) => pushRefusal(await answer, onChange);
  const pin = { icon: 'pin', label: t(pinned ? 'unpin' : 'pin') } as const;
  const hide = { icon: 'eyeOff', label: t('hideMessage') } as const;
  const more = [
    ...(isLarge(gift) ? [{ ...pin, onSelect: () => void settle(giftService.pinGift(giftId, !pinned)) }] : []),
    ...(message === null ? [] : [{ ...hide, onSelect: () => void settle(giftService.hideGiftMessage(giftId)) }]),
  ];
  return (
    <li className="creator-gift ui-voiced" data-tier={gift.tier}>
      <KivoCoin tier={gift.tier} size={isLarge(gift) ? 28 : 22} />
      <div>
        <strong>{publicSender ?? tGifts('shown.somebody')}</strong> {formatKivoAmount(amountKivo, locale)}
        {(pinned || firstGift) && (
          <small>
            {pinned && <Tag tone="accent">{t('pinned')}</Tag>}
            {firstGift && <Tag>{t('first')}</Tag>}
          </small>
        )}
      </div>
      {more.length > 0 && (
        <Quiet>
          <MenuButton icon="more" size="s" label={t('more')} items={more} />
        </Quiet>
      )}
      {thanked ? (
        <span className="creator-gift-thanked">
          <Icon name="heart" size={16} filled title={t('thanked')} />
        </span>
      ) : (
        <Button size="s" kind="soft" onClick={() => settle(giftService.thankGift(giftId))}>
          {t('thank')}
        </Button>
      )}
      {message && <p>{message}</p>}
    </li>
  );
}
