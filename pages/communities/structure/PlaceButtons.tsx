import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { MoveButtons } from '#ui/lists/MoveButtons.tsx';
import type { Direction } from '../rules/channelCategories.ts';

interface PlaceButtonsProps {
  name: string;
  /** Its place among the things that it changes places with. */
  place: number;
  count: number;
  onMove(direction: Direction): void;
}

/** Change the place of a channel, category or room. */
export function PlaceButtons({ name, place, count, onMove }: PlaceButtonsProps) {
  const { t } = useTranslation('community');
  return (
    <MoveButtons
      up={t('structure.move.up', { name })}
      down={t('structure.move.down', { name })}
      canUp={place > 0}
      canDown={place < count - 1}
      onMove={onMove}
    />
  );
}
