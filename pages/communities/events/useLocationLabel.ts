import { useTranslation } from '#i18n/translation/useTranslation.ts';

const places: Readonly<Record<string, 'voice' | 'online' | 'physical'>> = {
  voice_room: 'voice',
  video_room: 'online',
  online: 'online',
  external: 'online',
  physical: 'physical',
};

/** What kind of place an event has; undefined for those that have none. */
export function useLocationLabel(locationType: string | undefined): string | undefined {
  const { t } = useTranslation('feed');
  const place = places[locationType ?? ''];
  return place && t(`event.card.location.${place}`);
}
