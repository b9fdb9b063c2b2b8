import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import type { RoomMarkProps } from '#voice/rooms/roomMarks.ts';
import { useStreamsOf } from './useStreamsOf.ts';

/** Tells everybody in a room, and whoever looks in, that what is shown and said there is recorded. */
export function RecordedMark({ channelId }: RoomMarkProps) {
  const { t } = useTranslation('live');
  const { shares } = useStreamsOf({ channel_id: channelId });
  if (!shares.some(({ isRecorded }) => isRecorded)) return null;
  return (
    <Tag tone="danger" size="m" role="alert">
      {t('own.recorded')}
    </Tag>
  );
}
