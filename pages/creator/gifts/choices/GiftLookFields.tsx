import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { giftSizes, giftThemes } from '../giftChoices.ts';
import type { GiftSettings } from '../giftRecords.ts';
import { playGiftSound } from '../overlay/chimeForGift.ts';
import { GiftCard } from '../overlay/GiftCard.tsx';
import { receivedGiftsText } from '../receivedGiftsText.ts';

interface GiftLookFieldsProps {
  choices: GiftSettings;
  onChange(changes: Partial<GiftSettings>): void;
}

/** How a large gift appears, with one to look at and to hear that nobody else sees. */
export function GiftLookFields({ choices, onChange }: GiftLookFieldsProps) {
  const { t } = receivedGiftsText.useTexts();
  const { userId } = useShell();
  const { theme, effectSize, effectSound, hideAmounts, hideMessages } = choices;
  const message = hideMessages ? null : t('choices.sample');
  const sample = { publicSender: null, amountKivo: hideAmounts ? null : 1_000, tier: 3, message } as const;
  return (
    <>
      <div className="creator-gift-sample">
        <PlaceCover seed={userId} height="tall" />
        <GiftCard gift={sample} look={{ theme, size: effectSize }} />
      </div>
      <Segmented
        fill
        label={t('choices.look')}
        value={theme}
        options={giftThemes.map(value => ({ value, label: t(`choices.look.${value}`) }))}
        onChange={look => onChange({ theme: look })}
      />
      <Segmented
        fill
        label={t('choices.size')}
        value={effectSize}
        options={giftSizes.map(value => ({ value, label: t(`choices.size.${value}`) }))}
        onChange={size => onChange({ effectSize: size })}
      />
      <div className="creator-gift-sound">
        <Checkbox
          label={t('choices.sound')}
          hint={t('choices.sound.hint')}
          checked={effectSound}
          onChange={isOn => onChange({ effectSound: isOn })}
        />
        <Button kind="quiet" size="s" icon="play" onClick={playGiftSound}>
          {t('choices.listen')}
        </Button>
      </div>
    </>
  );
}
