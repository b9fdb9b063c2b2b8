/*
 * Lets people choose a skin tone from six hands, which are radio buttons that show the parent's
 * value.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { EmojiGlyph } from '../EmojiGlyph.tsx';

/**
 * The place in this list is the tone: the fourth hand is tone 3, passes 3 to onChange and is named
 * by emojiPicker.tone3. Another order would change what stored tones mean.
 */
const hands = ['✋', '✋🏻', '✋🏼', '✋🏽', '✋🏾', '✋🏿'] as const;

interface SkinToneChoiceProps {
  /** From 0 for none to 5 for the darkest. */
  value: number;
  onChange: (tone: number) => void;
}

export function SkinToneChoice({ value, onChange }: SkinToneChoiceProps) {
  const { t } = useTranslation('messaging');
  return (
    <fieldset aria-label={t('emojiPicker.skinTone')}>
      {hands.map((hand, tone) => {
        const name = t(`emojiPicker.tone${tone as 0 | 1 | 2 | 3 | 4 | 5}`);
        return (
          <label key={hand} data-tooltip={name}>
            <input
              type="radio"
              name="emoji-skin-tone"
              aria-label={name}
              checked={tone === value}
              onChange={() => onChange(tone)}
            />
            <EmojiGlyph emoji={hand} />
          </label>
        );
      })}
    </fieldset>
  );
}
