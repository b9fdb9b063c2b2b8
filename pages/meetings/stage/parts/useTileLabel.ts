import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { useQualityName } from './useQualityName.ts';

/** All that a tile shows of somebody, for those who can't see it. */
export function useTileLabel(person: MeetingParticipant, hand: string | undefined): string {
  const { t } = useTranslation('meetings');
  const { t: tVoice } = useTranslation('voice');
  const { displayName, isLocal, role, isSpeaking, microphoneEnabled, cameraEnabled, screenSharing, presence } = person;
  const quality = useQualityName(person.connectionQuality);
  return [
    isLocal ? t('stage.you', { name: displayName }) : displayName,
    t(`role.${role}`),
    isSpeaking && microphoneEnabled && tVoice('room.speaking'),
    t(microphoneEnabled ? 'stage.microphoneOn' : 'stage.microphoneMuted'),
    t(cameraEnabled ? 'stage.cameraOn' : 'stage.cameraOff'),
    hand,
    screenSharing && t('stage.sharesScreen'),
    t('stage.quality', { quality }),
    t(`presence.${presence}`),
  ]
    .filter(Boolean)
    .join(', ');
}
