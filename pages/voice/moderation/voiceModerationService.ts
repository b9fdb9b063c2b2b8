import type { VoiceModeration } from '#communities/menus/menuServices.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { moderateRoom } from './moderateRoom.ts';

interface ModeratedParticipant {
  readonly communityId: string;
  readonly channelId: string;
  /** As the media server calls them: for members it is their user id. */
  readonly targetParticipantId: string;
}

export interface VoiceModerationService {
  moderate(whom: ModeratedParticipant, action: VoiceModeration): Promise<ServiceResult>;
}

const moderationFailed = failure('VOICE_MODERATION_FAILED', 'Somebody in a voice room could not be moderated.');

export const createVoiceModerationService = ({
  getClient,
}: Pick<ServiceBackend, 'getClient'>): VoiceModerationService => ({
  moderate: (whom, action) => moderateRoom(getClient, { scope: 'community', ...whom, action }, moderationFailed),
});

export const voiceModerationService = createVoiceModerationService(serviceBackend);
