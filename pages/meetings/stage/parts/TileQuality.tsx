import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import type { QualityWord } from '#voice/session/voiceSnapshot.ts';
import { useQualityName } from './useQualityName.ts';

type Known = Exclude<QualityWord, 'unknown'>;

const icons: Readonly<Record<Known, IconName>> = {
  excellent: 'signalFull',
  good: 'signalMedium',
  poor: 'signalLow',
};

/** How well somebody is connected. */
export function TileQuality({ quality }: { quality: Known }) {
  const { t } = useTranslation('meetings');
  const name = useQualityName(quality);
  return (
    <small
      className="meetings-tile-quality"
      data-quality={quality}
      data-tooltip={t('stage.quality', { quality: name })}
    >
      <Icon name={icons[quality]} size={13} />
      {name}
    </small>
  );
}
